using System.Collections;

namespace Corvane.Ui.Framework;

/// <summary>
/// One screen of the interface, at the root of a scene of its own. It can be used once it has faded in, unless it wants that from its first frame,
/// and is inactive while it is hidden. What lies beneath the dialogs rests while one is open, and goes on where the player was. It wakes last of all
/// in its scene.
/// </summary>
[ExecutionOrder(10000)]
public abstract class GuiPage : Component
{
    private readonly SceneObject[] m_objectsToActivate = [];
    private readonly float m_showDuration = -1;
    private readonly float m_hideDuration = -1;
    private readonly float m_pageTransitionDelay;
    private readonly bool m_shouldInterruptFTUE;
    private readonly bool m_immediatelyInteractable;

    /// <summary>Keys that are on the page do not leave it for others that are seen beside it.</summary>
    private readonly bool m_selectorIsExclusiveToScene;
    private readonly EngineEvent m_onShow = new();
    private readonly EngineEvent m_onShowComplete = new();
    private readonly EngineEvent m_onHide = new();
    private readonly EngineEvent m_onHideComplete = new();
    private readonly List<GuiPageContent> m_content = [];
    private CanvasGroup m_group = null!;
    private bool m_restsBeneathDialogs;
    private int m_covers;
    private double m_usableSince;
    private Routine? m_change;
    private Selectable? m_lastSelected;

    /// <summary>Comes when the page has gone and the next one may come.</summary>
    public event Action<GuiPage>? OnPageTransitionDelayElapsed;

    public enum State { Hidden, Opening, Showing, Closing }

    public State CurrentState { get; private set; }

    public bool IsHidden => CurrentState == State.Hidden;

    public bool IsShowing => CurrentState == State.Showing;

    public bool IsClosing => CurrentState == State.Closing;

    public bool IsTransitioning => CurrentState is State.Opening or State.Closing;

    /// <summary>The seconds in which the page comes; below 0, those that its transition takes for all.</summary>
    public float ShowDuration => m_showDuration;

    /// <summary>The same for its going.</summary>
    public float HideDuration => m_hideDuration;

    /// <summary>The seconds between the end of this page and the beginning of the next.</summary>
    public float PageTransitionDelay => m_pageTransitionDelay;

    /// <summary>The scene that holds the page.</summary>
    public string SceneName { get; private set; } = "";

    /// <summary>The name by which the page is known: that of its scene without the sort of page.</summary>
    public string Identifier { get; private set; } = "";

    /// <summary>What the page was opened with.</summary>
    public GuiPageParameters? PageParameters { get; private set; }

    public IReadOnlyList<GuiPageContent> Content => m_content;

    /// <summary>Whether the tutorial waits while the page is open.</summary>
    public bool ShouldInterruptFtue => m_shouldInterruptFTUE;

    /// <summary>Whether the player can do something with the page; what lies beneath a dialog, a cover or a message of the game rests.</summary>
    public bool IsUsable => (IsShowing || (CurrentState == State.Opening && m_immediatelyInteractable)) && m_covers == 0 && (!m_restsBeneathDialogs || DialogSystem.Instance.Empty)
        && (OverlaySystem.Instance.Interruption.OrNull() is not { } message || ReferenceEquals(message, this));

    /// <summary>Something lies over the page that shows what keys do there.</summary>
    public bool IsCovered => m_covers > 0;

    /// <summary>When the page began to come, or was free again for the player; infinity while he cannot press anything there.</summary>
    public double UsableSince => m_group.Interactable ? m_usableSince : double.PositiveInfinity;

    /// <summary>Whether the player may go back from here.</summary>
    public bool CanLeavePage { get; set; } = true;

    internal float Alpha
    {
        get => m_group.Alpha;
        set => m_group.Alpha = value;
    }

    /// <summary>How the parts of the page come in.</summary>
    internal PageEntrance Entrance => field ??= new PageEntrance(Transform);

    /// <summary>The control by which the player left the page for the one that now leads back to it, or null.</summary>
    protected virtual Selectable? LeftFrom => null;

    /// <summary>Shows the page and tells when it is all there.</summary>
    public void Show(GuiPageParameters? parameters, Action? onComplete = null)
    {
        (CurrentState, PageParameters) = (State.Opening, parameters);
        double shownSince = Time.UnscaledNow;
        MenuBloomTransition.Instance.OrNull()?.FinishTransition();
        SetActive(true);
        SetInteractable(IsUsable);
        if (m_selectorIsExclusiveToScene)
        {
            QXSelectableController.Instance.OrNull()?.RegisterExclusiveScene(SceneName);
        }
        m_lastSelected = null;
        ForEachContent(content => content.OnShow(parameters));
        Select();
        Change(GetTransition() is { } transition ? transition.StartTransitionIn : null, m_showDuration, Complete);
        m_onShow.Invoke();

        void Complete()
        {
            (CurrentState, Alpha) = (State.Showing, 1);
            Recheck();
            m_usableSince = shownSince;                                     // the player has seen it come
            ForEachContent(content => content.ShowComplete(parameters));
            m_onShowComplete.Invoke();
            onComplete?.Invoke();
        }
    }

    /// <summary>Hides the page and tells when the next one may come; at once when the app restarts.</summary>
    public virtual void Hide(UISystemClosureReason reason, Action? onComplete = null)
    {
        CurrentState = State.Closing;
        SetInteractable(false);
        if (m_selectorIsExclusiveToScene)
        {
            QXSelectableController.Instance.OrNull()?.DeregisterExclusiveScene(SceneName);
        }
        if (reason == UISystemClosureReason.AppRestartClose || !IsActiveAndEnabled)
        {
            StopChange();
            Complete();
        }
        else
        {
            Change(GetTransition() is { } transition ? transition.StartTransitionOut : null, m_hideDuration, Complete);
        }
        m_onHide.Invoke();

        void Complete()
        {
            (CurrentState, Alpha) = (State.Hidden, 0);
            ForEachContent(content => content.OnHide(PageParameters, reason));
            SetActive(false);
            m_onHideComplete.Invoke();
            if (m_pageTransitionDelay > 0 && reason != UISystemClosureReason.AppRestartClose)
            {
                m_change = RoutineUtils.RunRoutine(Wait(m_pageTransitionDelay, End));
            }
            else
            {
                End();
            }
        }

        void End()
        {
            OnPageTransitionDelayElapsed?.Invoke(this);
            onComplete?.Invoke();
        }
    }

    /// <summary>Closes this very page; nothing when it is gone or going already.</summary>
    public abstract void Close();

    /// <summary>Does what the player expects of the way back.</summary>
    public void GoBack()
    {
        if (m_group.Interactable && CanLeavePage && m_content.Count > 0)
        {
            m_content[0].OnBack();
        }
    }

    /// <summary>Lets pointer and keys reach the page or not; the selection comes back with them.</summary>
    public void SetInteractable(bool interactable)
    {
        if (!interactable && QXSelectableController.Instance.OrNull()?.CurrentlySelected.OrNull() is { } selected && selected.Transform.IsChildOf(Transform))
        {
            m_lastSelected = selected;
        }
        m_usableSince = m_group.Interactable ? m_usableSince : Time.UnscaledNow;
        m_group.Interactable = m_group.BlocksRaycasts = interactable;
        if (interactable && IsShowing)
        {
            Select();
        }
    }

    /// <summary>Keeps pointer and keys from the page while something else lies over it; each that covers it has to free it again.</summary>
    public void SetCovered(bool isCovered)
    {
        m_covers += isCovered ? 1 : -1;
        SetInteractable(IsUsable);
    }

    internal void Enter(GuiPageParameters? parameters) => ForEachContent(content => content.OnEnter(parameters));

    /// <summary>How the page comes and goes; null for a page that is simply there, as all are that change behind a cover.</summary>
    protected virtual GuiPageTransition? GetTransition() => FullScreenTransitionManager.Instance.OrNull()?.IsCovered == true ? null : FadeTransition.Instance.OrNull();

    protected override void Awake()
    {
        SceneName = SceneObject.Scene.Name;
        Identifier = GuiPageLoader.GetIdentifier(SceneObject.Scene);
        m_group = GetComponent<CanvasGroup>().OrNull() ?? SceneObject.AddComponent<CanvasGroup>();
        (m_group.Alpha, m_group.Interactable, m_group.BlocksRaycasts) = (0, false, false);
        SceneObject.GetComponents(m_content);
        m_restsBeneathDialogs = GetComponent<Canvas>()?.SortingLayer.Place < SortingLayer.Parse("Dialog Midground").Place;
    }

    protected override void OnEnable()
    {
        DialogSystem.Instance.OnSystemOpened += Recheck;
        DialogSystem.Instance.OnSystemClosed += Recheck;
        OverlaySystem.Instance.OnInterruptionChanged += Recheck;
    }

    protected override void OnDisable()
    {
        DialogSystem.Instance.OnSystemOpened -= Recheck;
        DialogSystem.Instance.OnSystemClosed -= Recheck;
        OverlaySystem.Instance.OnInterruptionChanged -= Recheck;
    }

    protected override void Start()
    {
        GuiPageRegistry.Instance.RegisterGuiPage(this);
        if (IsHidden)
        {
            SetActive(false);
        }
    }

    protected override void OnDestroy()
    {
        StopChange();
        GuiPageRegistry.Instance.UnregisterGuiPage(this);
    }

    private static IEnumerator Wait(float seconds, Action onComplete)
    {
        yield return new WaitForRealSeconds(seconds);
        onComplete();
    }

    private void Recheck() => SetInteractable(IsUsable);

    /// <summary>Has keys begin at a control that was chosen while the page still came.</summary>
    internal void BeginAt(Selectable control) => m_lastSelected = control;

    /// <summary>Leads the keys to where they were last, or where the page wants them to begin.</summary>
    internal void Select()
    {
        Selectable? first = m_lastSelected.OrNull() is { IsActiveAndEnabled: true } last ? last
            : LeftFrom.OrNull() ?? m_content.Select(content => content.FirstSelected).FirstOrDefault(control => control != null);
        if (m_group.Interactable && first != null)
        {
            QXSelectableController.Instance.OrNull()?.SelectThis(first);
        }
    }

    private void SetActive(bool active)
    {
        foreach (SceneObject part in m_objectsToActivate)
        {
            part.SetActive(active);
        }
        SceneObject.SetActive(active);
    }

    /// <summary>A content that fails does not keep the others, or the page, from going on.</summary>
    private void ForEachContent(Action<GuiPageContent> call)
    {
        foreach (GuiPageContent content in m_content)
        {
            try
            {
                call(content);
            }
            catch (Exception failure)
            {
                QXOutput.LogException(failure, content);
            }
        }
    }

    /// <summary>Only one change is under way: a page that is shown while it goes comes back.</summary>
    private void Change(Func<GuiPage, Action, Routine>? transition, float seconds, Action onComplete)
    {
        StopChange();
        if (transition is not null)
        {
            Routine change = transition(this, onComplete);
            m_change = change.IsDone ? m_change : change;                   // one that is over may have led to another
        }
        else if (seconds > 0)
        {
            m_change = StartRoutine(Wait(seconds, onComplete));
        }
        else
        {
            onComplete();
        }
    }

    private void StopChange()
    {
        StopRoutine(m_change);
        m_change = null;
    }
}
