using Corvane.Input.Mapping;
using Corvane.Input.Navigation;
using Tarvo.Enums;

namespace Corvane.Ui.Framework;

/// <summary>
/// Leads keys and gamepads from control to control, and shows where they are. While they are used something is always selected: when a
/// control goes, the one nearest to it takes over.
/// </summary>
public sealed class QXSelectableController : ComponentSingleton<QXSelectableController>
{
    private const int MaxTrackedSubmittedSelectables = 5;

    /// <summary>What has come under the player's hand by itself has to be there for so long before he can mean it.</summary>
    private const double SecondsToSee = 0.6;

    /// <summary>Presses that lie no further apart than this share of the window's height are at the same place.</summary>
    private const float SamePlace = 0.03f;

    /// <summary>Keys that press something else than what is selected.</summary>
    private static readonly GameInput[] s_otherKeys =
        [GameInput.Back, GameInput.TabNext, GameInput.TabPrevious, GameInput.ToggleTooltip, GameInput.ChangeStyle, GameInput.Save, GameInput.Reset];

    private readonly QXButtonHighlighter m_buttonHightlightObject = null!;

    private readonly SelectableSearch m_search = new(sameSceneWeighting: 3);
    private readonly List<Selectable> m_recentlySubmittedSelectables = [];
    private bool m_systemActive = true;
    private bool m_systemEnabled;
    private Selectable? m_lastKnownSelected;
    private Vector2 m_lastPlace;

    /// <summary>What the player has pressed last, when, and where; keys have no place, and no control either once they have gone on from there.</summary>
    private (Selectable? Control, double Time, Vector2? Place) m_lastPress = (null, double.NegativeInfinity, null);

    /// <summary>The part of the page that has just come in place of another one.</summary>
    private Transform? m_openedPart;

    public FastAction<Selectable>? OnSelect { get; set; }

    public FastAction<Selectable>? OnDeselect { get; set; }

    public Selectable? CurrentlySelected => EventSystem.Current.OrNull()?.SelectedObject.OrNull()?.GetComponent<Selectable>();

    /// <summary>When it is set, keys lead to these controls alone; an empty list stops them.</summary>
    public IReadOnlyList<Selectable>? OverrideList
    {
        get => m_search.Candidates;
        set => m_search.Candidates = value;
    }

    private static UIRuntimeConfiguration Configuration => UIRuntimeConfiguration.Instance!;

    private static InputBridge Bridge => Configuration.InputBridge;

    /// <summary>The page that lies on top.</summary>
    [AliveOrNull]
    internal static GuiPage? OpenPage => OverlaySystem.Instance.Interruption.OrNull() ?? (GuiPage?)DialogSystem.Instance.CurrentPage.OrNull() ?? (GuiPage?)MenuSystem.Instance.CurrentPage;

    /// <summary>Whether keys may lead to a control now.</summary>
    public static bool IsValidSelectableForNavigation(Selectable? control) =>
        control.OrNull() is { IsActiveAndEnabled: true, IsForPointersOnly: false } usable and not QXSelectable { Navigation: NavMode.None }
        && (usable.IsInteractable || usable is QXSelectable { InteractabilityBlocksSelection: false, GroupsAllowInteraction: true });

    public bool IsCurrentSelection(Selectable control) => ReferenceEquals(CurrentlySelected, control);

    /// <summary>Whether the frame is on its way to a control.</summary>
    public bool IsFrameComingTo(Selectable control) => m_systemEnabled && IsCurrentSelection(control) && IsSeen(control) && !m_buttonHightlightObject.IsAt(control);

    /// <summary>Selects a control, unless keys are used and may not lead there, and brings it into view in its list.</summary>
    public void SelectThis(Selectable control)
    {
        if (control.GetComponentInParent<GuiPage>().OrNull() is { CurrentState: GuiPage.State.Opening, IsUsable: false } page)
        {
            page.BeginAt(control);
            return;
        }
        if (!m_systemEnabled || IsValidSelectableForNavigation(control))
        {
            Bridge.SetSelectedSceneObjectWithMemory(control.SceneObject);
            control.GetComponentInParent<ScrollRect>().OrNull()?.Reveal((RectTransform)control.Transform);
        }
    }

    public void DeselectCurrentSelection() => Bridge.SetSelectedSceneObjectWithMemory(null);

    /// <summary>Remembers a control that a key or gamepad has pressed.</summary>
    public void TrackRecentlySubmittedSelectable(Selectable control)
    {
        m_recentlySubmittedSelectables.RemoveAll(other => other == null || ReferenceEquals(other, control));
        m_recentlySubmittedSelectables.Add(control);
        if (m_recentlySubmittedSelectables.Count > MaxTrackedSubmittedSelectables)
        {
            m_recentlySubmittedSelectables.RemoveAt(0);
        }
    }

    /// <summary>The control within a page that was pressed last, if keys may still lead there; one that was pressed before says nothing of what the player wants next.</summary>
    public Selectable? TryGetCachedSelectable(Transform page) =>
        m_recentlySubmittedSelectables.FindLast(control => control != null && control.Transform.IsChildOf(page)) is { } latest && IsValidSelectableForNavigation(latest) ? latest : null;

    /// <summary>
    /// Whether a press is meant for the control that it meets. Whoever presses again without having moved means what was there before, and not what
    /// the first press, or anything else, has just brought there. One that is refused counts as if it had never come.
    /// </summary>
    /// <param name="control">The control under the pointer, or the selected one.</param>
    /// <param name="place">Where the pointer or finger went down, in pixels; null for keys.</param>
    public bool IsMeant(Selectable control, Vector2? place)
    {
        (Selectable? before, double time, Vector2? lastPlace) = m_lastPress;
        double now = Time.UnscaledNow, pageSince = control.GetComponentInParent<GuiPage>()?.UsableSince ?? double.NegativeInfinity;
        bool isSamePlace = IsSamePlace(lastPlace, place);
        // the selection comes to a page by itself, also when a pointer was used before
        bool isNewPage = (isSamePlace || place is null) && pageSince >= time && now - pageSince < SecondsToSee;
        bool isOtherControl = isSamePlace && !ReferenceEquals(before, null) && !ReferenceEquals(before, control) && now - time < SecondsToSee;
        if (isNewPage || isOtherControl)
        {
            return false;
        }
        m_lastPress = (control, now, place);
        return true;
    }

    /// <summary>The player goes on to something that is there already: what he presses next is what he means.</summary>
    public void GoElsewhere() => m_lastPress = (null, Time.UnscaledNow, null);

    /// <summary>From now on keys that are in this scene stay in it.</summary>
    public void RegisterExclusiveScene(string sceneName) => m_search.ExclusiveScenes.Add(sceneName);

    public void DeregisterExclusiveScene(string sceneName) => m_search.ExclusiveScenes.Remove(sceneName);

    /// <summary>Lets keys lead through the controls again.</summary>
    public void ActivateSystem() => SwitchSystem(on: true);

    /// <summary>Selects and frames nothing, whatever the player uses.</summary>
    public void DeactivateSystem()
    {
        SwitchSystem(on: false);
        DeselectCurrentSelection();
    }

    /// <summary>Leaves a selection that has gone, or was scrolled out of sight, for the control nearest to it.</summary>
    public void RemoveHighlighterFromScene()
    {
        if (m_systemEnabled && !IsSeen(CurrentlySelected))
        {
            FindAndSelectNewSelectable();
        }
    }

    /// <summary>Selects the control nearest to where the selection was last.</summary>
    public void FindAndSelectNewSelectable()
    {
        Selectable? there = m_openedPart.OrNull() is { } part ? m_search.FindNearest(m_lastPlace, part) : null;
        if ((there.OrNull() ?? m_search.FindNearest(m_lastPlace)) is { } nearest)
        {
            SelectThis(nearest);
        }
    }

    /// <summary>Has keys go on in a part of the page that is open from now on, when the one where they were has gone.</summary>
    public void GoOnIn(Transform part) => m_openedPart = part;

    /// <summary>The control to which keys lead from another one.</summary>
    public Selectable? FindSelectable(Selectable from, Vector2 way) => m_search.FindNext(from, way);

    protected override void Awake()
    {
        base.Awake();
        Selectable.Navigate = Navigate;
    }

    protected override void Start()
    {
        InputBridge.OnUpdateLastInputType += OnUpdateLastInputType;
        OnUpdateLastInputType(Bridge.LastInputType);
        Array.ForEach(s_otherKeys, input => ControlMapping.Subscribe(input, OnOtherKey, InputTrigger.Down));
    }

    /// <summary>Follows the selection, whoever has changed it, when everything has moved.</summary>
    protected override void LateUpdate()
    {
        if (m_systemEnabled && !IsUsable(CurrentlySelected))
        {
            FindAndSelectNewSelectable();
        }
        m_openedPart = null;
        Selectable? selected = CurrentlySelected;
        if (!ReferenceEquals(selected, m_lastKnownSelected))
        {
            Change(selected);
        }
        bool isShown = m_systemEnabled && IsSeen(selected);
        m_lastPlace = isShown ? SelectableSearch.PlaceOf(selected!).Centre : m_lastPlace;
        m_buttonHightlightObject.Surround(isShown ? selected : null);
    }

    protected override void OnDestroy()
    {
        InputBridge.OnUpdateLastInputType -= OnUpdateLastInputType;
        Array.ForEach(s_otherKeys, input => ControlMapping.Unsubscribe(input, OnOtherKey));
        base.OnDestroy();
    }

    /// <summary>The selection stays on a control that was switched off by being chosen, but not on one that only pointers use.</summary>
    private static bool IsUsable(Selectable? control) =>
        control is { IsActiveAndEnabled: true, GroupsAllowInteraction: true, IsForPointersOnly: false };

    private static bool IsSeen(Selectable? control) => IsUsable(control) && SelectableSearch.IsInWindow(control!);

    private static bool IsSamePlace(Vector2? one, Vector2? other) =>
        one is { } a && other is { } b ? Vector2.Distance(a, b) <= SamePlace * Screen.Height : one is null && other is null;

    /// <summary>The player also means what such a key is about to bring.</summary>
    private void OnOtherKey(float value) => m_lastPress = (null, Time.UnscaledNow + SecondsToSee, null);

    private void Navigate(Selectable from, MoveDirection direction)
    {
        (Selectable? given, Vector2 way) = direction switch
        {
            MoveDirection.Up => (from.Up, Vector2.UnitY),
            MoveDirection.Down => (from.Down, -Vector2.UnitY),
            MoveDirection.Left => (from.Left, -Vector2.UnitX),
            MoveDirection.Right => (from.Right, Vector2.UnitX),
            _ => (null, default),
        };
        if (FindTarget(from, given, way) is { } target)
        {
            GoElsewhere();
            (target as QXSelectable).OrNull()?.OnNavigate(towards: true);
            (from as QXSelectable).OrNull()?.OnNavigate(towards: false);
            QXUIEffectManager.Instance.OrNull()?.PlayAudioClip(Configuration.NavigateTowardsSound);
            SelectThis(target);
        }
    }

    private Selectable? FindTarget(Selectable from, Selectable? given, Vector2 way)
    {
        var own = from as QXSelectable;
        NavMode mode = own.OrNull()?.Navigation ?? NavMode.Automatic, needed = way.X != 0 ? NavMode.Horizontal : NavMode.Vertical;
        Selectable? nearest = IsValidSelectableForNavigation(given) ? given
            : mode.HasFlag(needed) || (mode == NavMode.Explicit && own!.AutoNavigateIfExplicitSelectionIsNotValid) ? FindSelectable(from, way)
            : null;
        return nearest.OrNull()?.GetComponentInParent<INavigationEntrance>() is { } entrance ? entrance.LeadIn(from, nearest!) : nearest;
    }

    private void Change(Selectable? selected)
    {
        Selectable? before = m_lastKnownSelected;
        m_lastKnownSelected = selected;
        if (before != null)
        {
            OnDeselect.Invoke(before);
        }
        if (selected != null)
        {
            OnSelect.Invoke(selected);
        }
    }

    private void SwitchSystem(bool on)
    {
        m_systemActive = on;
        OnUpdateLastInputType(Bridge.LastInputType);
    }

    private void OnUpdateLastInputType(InputType inputType)
    {
        bool wasEnabled = m_systemEnabled;
        m_systemEnabled = m_systemActive && Configuration.ShouldHighlightSelection && Bridge.DoesInputTypeRequireSelection(inputType);
        if (m_systemEnabled && !wasEnabled && !IsUsable(CurrentlySelected))
        {
            OpenPage?.Select();                                             // where the selection was last may have been on another page
        }
        Bridge.HardwareCursorVisibility = !m_systemEnabled;
    }
}
