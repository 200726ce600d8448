using System.Collections;

namespace Corvane.Ui.Kit;

/// <summary>Shows what is in it one after the other, such as cards that come out of a box.</summary>
public sealed class StaggeredChildEnabler : Component
{
    private readonly float m_secondsBetweenEnables = 0.15f;
    private readonly EngineEvent m_onFinishedEnabling = new();

    /// <summary>Begins anew, with all that is in it now.</summary>
    public void Restart()
    {
        StopAllRoutines();
        StartRoutine(Enable([.. Transform.Children.ToArray().Select(child => child.SceneObject)]));
    }

    protected override void OnEnable() => Restart();

    private IEnumerator Enable(SceneObject[] children)
    {
        Array.ForEach(children, static child => child.SetActive(false));
        var wait = new WaitForRealSeconds(m_secondsBetweenEnables);
        foreach (SceneObject child in children)
        {
            child.OrNull()?.SetActive(true);
            yield return wait;
        }
        m_onFinishedEnabling.Invoke();
    }
}
