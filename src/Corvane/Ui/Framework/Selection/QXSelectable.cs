namespace Corvane.Ui.Framework;

/// <summary>What the game's own controls have beyond those of the engine: a frame of their own, and a say in where keys lead.</summary>
public class QXSelectable : Selectable
{
    private readonly QXButtonHighlightCustomisations? m_customisations;
    private readonly RectTransform? m_highlightParentTransform;
    private readonly SceneObject? m_callToAction;

    /// <summary>What these parts are made of while the control is switched off, such as something grey.</summary>
    private readonly Material? m_nonInteractiveMaterial;
    private readonly Graphic[] m_graphicsToMaterialSwapWithInteractability = [];
    private readonly EngineEvent m_onInteractable = new();
    private readonly EngineEvent m_onUninteractable = new();
    private readonly EngineEvent m_onNavigateTowardEvent = new();
    private readonly EngineEvent m_onNavigateAwayEvent = new();
    private readonly EngineEvent m_onDeselectEvent = new();

    /// <summary>What else comes at such moments, each with a sound, a vibration and a message of its own.</summary>
    private readonly List<UIEventInfo> m_events = [];
    private readonly bool m_interactabilityBlocksSelection = true;
    private readonly bool m_autoNavigateIfExplicitSelectionIsNotValid;
    private readonly bool m_isBesidePages;
    private readonly bool m_autoSelectOnEnable;
    private readonly bool m_pointerEnterShouldTriggerNavigationEvent;
    private readonly bool m_pointerExitShouldTriggerNavigationEvent;
    private bool m_neverSelectable;
    private Material?[] m_startMaterials = [];

    /// <summary>How the selection's frame looks here; the usual way without it.</summary>
    public QXButtonHighlightCustomisations? Customisations => m_customisations;

    /// <summary>What the selection's frame surrounds.</summary>
    public RectTransform HighlightParentTransform => m_highlightParentTransform.OrNull() ?? (RectTransform)Transform;

    /// <summary>The ways in which keys lead on from here. A control that keys cannot leave is none that they come to.</summary>
    public NavMode Navigation { get; set; } = NavMode.Automatic;

    /// <summary>Keeps keys and gamepads away; pointers and fingers still reach the control.</summary>
    public bool NeverSelectable
    {
        get => m_neverSelectable;
        set => m_neverSelectable = value;
    }

    public override bool IsForPointersOnly => m_neverSelectable;

    /// <summary>The control belongs to no page, as the counters do. Keys come here from above, below or the same row, and never by themselves.</summary>
    public bool IsBesidePages => m_isBesidePages;

    /// <summary>Whether keys pass the control by while it is switched off. Others can be reached then, to say why they are.</summary>
    public virtual bool InteractabilityBlocksSelection => m_interactabilityBlocksSelection;

    /// <summary>Whether the nearest control takes the place of a given neighbour that cannot be reached.</summary>
    public bool AutoNavigateIfExplicitSelectionIsNotValid => m_autoNavigateIfExplicitSelectionIsNotValid;

    /// <summary>Shows or hides what draws the player's eye to the control.</summary>
    public void SetCallToAction(bool active) => m_callToAction.OrNull()?.SetActive(active);

    /// <summary>Adds what is to happen when keys lead here, such as scrolling a list.</summary>
    public void SetNavigationAction(Action action) => m_onNavigateTowardEvent.AddListener(action);

    /// <summary>What comes at one of the control's moments, for code to add to.</summary>
    public EngineEvent GetEvent(UIEventType moment)
    {
        UIEventInfo? info = m_events.Find(info => info.Type == moment);
        if (info is null)
        {
            m_events.Add(info = new UIEventInfo(moment));
        }
        return info.OnEvent;
    }

    public void Action_Select() => QXSelectableController.Instance.OrNull()?.SelectThis(this);

    public override void OnPointerEnter(PointerEventData eventData)
    {
        base.OnPointerEnter(eventData);
        if (m_pointerEnterShouldTriggerNavigationEvent)
        {
            OnNavigate(towards: true);
        }
    }

    public override void OnPointerExit(PointerEventData eventData)
    {
        base.OnPointerExit(eventData);
        if (m_pointerExitShouldTriggerNavigationEvent)
        {
            OnNavigate(towards: false);
        }
    }

    public override void OnDeselect(BaseEventData eventData)
    {
        base.OnDeselect(eventData);
        Tell(UIEventType.OnDeselect, m_onDeselectEvent);
    }

    /// <summary>Tells the control that keys have come to it, or left it.</summary>
    internal void OnNavigate(bool towards) => Tell(towards ? UIEventType.OnNavigateToward : UIEventType.OnNavigateAway, towards ? m_onNavigateTowardEvent : m_onNavigateAwayEvent);

    /// <summary>Something has happened to the control.</summary>
    protected void Tell(UIEventType moment, EngineEvent? own = null)
    {
        own?.Invoke();
        foreach (UIEventInfo info in m_events)
        {
            if (info.Type == moment)
            {
                info.Tell();
            }
        }
    }

    protected override void Awake() => m_startMaterials = [.. m_graphicsToMaterialSwapWithInteractability.Select(static graphic => graphic.Material)];

    protected override void OnEnable()
    {
        base.OnEnable();
        if (m_autoSelectOnEnable)
        {
            Action_Select();
        }
    }

    protected override void DoStateTransition(SelectionState state, bool instant)
    {
        for (int i = 0; i < m_startMaterials.Length; i++)
        {
            m_graphicsToMaterialSwapWithInteractability[i].OrNull()?.Material = state == SelectionState.Disabled ? m_nonInteractiveMaterial : m_startMaterials[i];
        }
    }

    protected override void OnInteractableChanged() => Tell(Interactable ? UIEventType.OnInteractable : UIEventType.OnUninteractable, Interactable ? m_onInteractable : m_onUninteractable);
}
