namespace Corvane.Ui.Framework;

/// <summary>What the game's own controls have beyond those of the engine: a frame of their own, and whether keys may lead to them at all.</summary>
public class QXSelectable : Selectable
{
    private readonly QXButtonHighlightCustomisations? m_customisations;
    private readonly RectTransform? m_highlightParentTransform;
    private readonly SceneObject? m_callToAction;
    private readonly EngineEvent m_onInteractable = new();
    private readonly EngineEvent m_onUninteractable = new();
    private readonly EngineEvent m_onNavigateTowardEvent = new();
    private readonly EngineEvent m_onNavigateAwayEvent = new();
    private bool m_neverSelectable;

    /// <summary>How the selection's frame looks here; the usual way without it.</summary>
    public QXButtonHighlightCustomisations? Customisations => m_customisations;

    /// <summary>What the selection's frame surrounds.</summary>
    public RectTransform HighlightParentTransform => m_highlightParentTransform.OrNull() ?? (RectTransform)Transform;

    /// <summary>Keeps keys and gamepads away; pointers and fingers still reach the control.</summary>
    public bool NeverSelectable
    {
        get => m_neverSelectable;
        set => m_neverSelectable = value;
    }

    /// <summary>Shows or hides what draws the player's eye to the control.</summary>
    public void SetCallToAction(bool active) => m_callToAction.OrNull()?.SetActive(active);

    /// <summary>Adds what is to happen when keys lead here, such as scrolling a list.</summary>
    public void SetNavigationAction(Action action) => m_onNavigateTowardEvent.AddListener(action);

    /// <summary>Tells the control that keys have come to it, or left it.</summary>
    internal void OnNavigate(bool towards) => (towards ? m_onNavigateTowardEvent : m_onNavigateAwayEvent).Invoke();

    protected override void OnInteractableChanged() => (Interactable ? m_onInteractable : m_onUninteractable).Invoke();
}
