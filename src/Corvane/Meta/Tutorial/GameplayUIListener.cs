namespace Corvane.Meta.Tutorial;

/// <summary>Hides parts of the race display until a lesson introduces them.</summary>
public sealed class GameplayUIListener : Component
{
    private readonly UIElementAndActionPair[] m_elementAndActionPairs = [];

    /// <summary>Parts that only lessons need.</summary>
    private readonly SceneObject? m_listeners;

    /// <summary>Hides them, and waits for their lessons.</summary>
    public void Initialise()
    {
        FTUEManager.Instance!.OnFTUEAction += Show;
        SetShown(m_elementAndActionPairs, false);
        m_listeners.OrNull()?.SetActive(true);
    }

    /// <summary>Tells lessons that something has happened.</summary>
    public void FireFTUEAction(string action) => FTUEManager.Instance?.FireFTUEAction(action);

    protected override void OnDisable()
    {
        if (FTUEManager.Instance is { } tutorial)
        {
            tutorial.OnFTUEAction -= Show;
        }
    }

    private void Show(string action) => SetShown(m_elementAndActionPairs.Where(pair => pair.Action == action), true);

    private static void SetShown(IEnumerable<UIElementAndActionPair> pairs, bool shown)
    {
        foreach (SceneObject element in pairs.SelectMany(pair => pair.Elements))
        {
            element.SetActive(shown);
        }
    }

    /// <summary>What the action of a lesson shows.</summary>
    public sealed class UIElementAndActionPair
    {
        internal readonly string Action = "";
        internal readonly SceneObject[] Elements = [];
    }
}
