namespace Corvane.Race.Track;

/// <summary>Shows one of several groups of objects, drawn anew whenever it appears.</summary>
public sealed class RandomSceneObjectEnabler : Component
{
    private readonly bool m_auto = true;
    private readonly SceneObjectGroup[] m_groups = [];

    /// <summary>The group that is shown; -1 before the first one.</summary>
    public int CurrentGroupIndex { get; private set; } = -1;

    public void EnableRandomGroup()
    {
        if (CurrentGroupIndex >= 0)
        {
            Show(m_groups[CurrentGroupIndex], false);
        }
        CurrentGroupIndex = Rng.Shared.Range(0, m_groups.Length);
        Show(m_groups[CurrentGroupIndex], true);
    }

    protected override void Awake() => Array.ForEach(m_groups, static group => Show(group, false));

    protected override void OnEnable()
    {
        if (m_auto && m_groups.Length > 0)
        {
            EnableRandomGroup();
        }
    }

    private static void Show(SceneObjectGroup group, bool visible)
    {
        foreach (SceneObject? one in group.m_sceneObjects)
        {
            one.OrNull()?.SetActive(visible);
        }
    }
}
