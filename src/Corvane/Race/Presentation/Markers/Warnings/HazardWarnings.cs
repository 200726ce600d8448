using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>Points to what rivals have sent after the player, as long as it cannot be seen.</summary>
public sealed class HazardWarnings : ComponentSingleton<HazardWarnings>
{
    private readonly HazardWarning[] m_warnings = [];

    /// <summary>Points to something; when all pointers are taken, the player has enough to look at.</summary>
    public static void AddTarget(Transform target, Glimlet powerup)
    {
        if (Instance.OrNull() is { } warnings)
        {
            Array.Find(warnings.m_warnings, warning => warning.Pointer.Target.OrNull() is null).OrNull()?.SetTarget(target, powerup);
        }
    }

    public static void RemoveTarget(Transform target)
    {
        if (Instance.OrNull() is { } warnings)
        {
            foreach (HazardWarning warning in warnings.m_warnings)
            {
                if (warning.Pointer.Target == target)
                {
                    warning.Pointer.SetTarget(null);
                }
            }
        }
    }

    protected override void OnEnable() => Array.ForEach(m_warnings, warning => warning.Pointer.SetTarget(null));

    /// <summary>The nearest one lies on top.</summary>
    protected override void Update()
    {
        (Transform? top, float nearest) = (null, 1);
        foreach (HazardWarning warning in m_warnings)
        {
            if (warning.IsActiveAndEnabled && warning.NormalizedDistance < nearest)
            {
                (top, nearest) = (warning.Transform, warning.NormalizedDistance);
            }
        }
        if (top != null && top.SiblingIndex != top.Parent!.Children.Count - 1)
        {
            top.SiblingIndex = top.Parent.Children.Count - 1;
        }
    }
}
