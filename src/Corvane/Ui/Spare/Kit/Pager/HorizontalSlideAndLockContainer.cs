using Corvane.Input.Mapping;
using Corvane.Meta.Tutorial;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Ui.Kit;

/// <summary>
/// Pages side by side, of which one is seen. They follow the finger, and come to rest with a page in the middle. Only what is seen is active.
/// Within a <see cref="HubPage"/> its pages lie in their places, and hear of all that.
/// </summary>
public sealed class HorizontalSlideAndLockContainer : Component, IBeginDragHandler, IDragHandler, IEndDragHandler
{
    private readonly int m_startingScreen;
    private readonly float m_transitionTime = 0.3f;

    /// <summary>A swipe that is shorter than so many seconds, and longer than so many units, leads on however far it went.</summary>
    private readonly float m_fastSwipeSeconds = 0.5f;
    private readonly float m_fastSwipeThreshold = 60;
    private readonly float m_spacing;
    private readonly bool m_shouldLoopRound = true;
    private readonly bool m_draggableArea = true;
    private readonly float m_minimumContentOpacityWhenNotCentered = 1;
    private readonly HorizontalNavBar? m_pageSelectBar;
    private readonly OverlayPageIdentifier[] m_overlaysWhichBlockTabbing = [];
    private readonly EngineEvent<int> m_onCenter = new();
    private readonly EngineEvent m_onBeginDrag = new();
    private readonly EngineEvent m_onEndDrag = new();
    private readonly EngineEvent m_onContentChanged = new();

    /// <summary>The page in the middle; between two of them while they move, and beyond the last one on the way round.</summary>
    private float m_position;
    private float m_dragStart;
    private double m_dragBegan;
    private bool m_dragging;

    /// <summary>The pages glide from the last to the first or back, which nothing turns round.</summary>
    private bool m_isGoingRound;
    private Routine? m_snap;
    private HubPage? m_hub;

    public int CurrentPage { get; private set; } = -1;

    public int PageCount => Transform.Children.Count;

    /// <summary>Keeps the page where it is, for instance while the player has something in the hand.</summary>
    public bool IsHeld { get; set; }

    public bool IsMoving => m_dragging || m_snap is { IsDone: false };

    /// <summary>Comes with the page that has come to rest in the middle.</summary>
    public EngineEvent<int> OnCenter => m_onCenter;

    /// <summary>Whether the player may turn to another page: not while a dialog is open or the menus change.</summary>
    public bool CanChangePage => !IsHeld && DialogSystem.Instance.Empty && !DialogSystem.Instance.IsTransitioning && !MenuSystem.Instance.IsTransitioning
        && !Array.Exists(m_overlaysWhichBlockTabbing, static page => OverlaySystem.Instance.IsOpen(page));

    private bool IsRound => m_shouldLoopRound && PageCount > 1;

    private float Step => ((RectTransform)Transform).Rect.Width + m_spacing;

    public bool IsOnStartingScreen => CurrentPage == m_startingScreen;

    /// <summary>Buttons do nothing while the tutorial leads the player.</summary>
    public void Action_NextScreen() => TurnByButton(1);

    public void Action_PreviousScreen() => TurnByButton(-1);

    /// <summary>Puts a page behind the last one. The page that is shown stays.</summary>
    public void AddChild(SceneObject page)
    {
        page.Transform.SetParent(Transform, keepWorld: false);
        ShowAnew(CurrentPage);
    }

    /// <summary>Takes a page out and hands it over; null if there is none in this place.</summary>
    public SceneObject? RemoveChild(int index)
    {
        if (index < 0 || index >= PageCount)
        {
            return null;
        }
        SceneObject page = Transform.Children[index].SceneObject;
        page.Transform.SetParent(null, keepWorld: false);
        ShowAnew(Math.Min(index < CurrentPage ? CurrentPage - 1 : CurrentPage, PageCount - 1));
        return page;
    }

    /// <summary>Moves to a page. However far it is, the way is seen over one page only.</summary>
    /// <param name="page">Its place, from 0 on.</param>
    /// <param name="parameters">What a page of the hub is to show; also the one that is there already hears of it.</param>
    public void GoToScreen(int page, GuiPageParameters? parameters = null)
    {
        if (page < 0 || page >= PageCount || m_dragging || !CanChangePage)
        {
            return;
        }
        if (m_hub.OrNull() is { } hub)
        {
            if (hub.VisibleSubPages.Contains(page))
            {
                hub.EnterSubPage(page, parameters);
            }
            if (page != CurrentPage)
            {
                hub.ExitSubPage(CurrentPage);
                hub.ShowSubPage(page, parameters);
            }
        }
        if (page != CurrentPage)
        {
            m_position = Math.Abs(page - m_position) > 1 ? page - Math.Sign(page - CurrentPage) : m_position;
            RestartLerp(page);
        }
    }

    /// <summary>Shows a page at once.</summary>
    public void ForceToScreen(int page)
    {
        StopRoutine(m_snap);
        (m_dragging, m_isGoingRound) = (false, false);
        m_position = page;
        Select(page);
        Arrange();
        TellCentred();
    }

    public void OnBeginDrag(PointerEventData eventData)
    {
        if (m_draggableArea && CanChangePage && PageCount > 1)
        {
            StopRoutine(m_snap);
            (m_dragging, m_dragStart, m_dragBegan) = (true, m_position, Time.UnscaledNow);
            m_hub.OrNull()?.DragHasStarted();
            m_onBeginDrag.Invoke();
        }
    }

    public void OnDrag(PointerEventData eventData)
    {
        if (m_dragging)
        {
            float way = eventData.Delta.X / ((RectTransform)Transform).PixelsPerUnit / Step * (((RectTransform)Transform).IsMirrored ? -1 : 1);
            bool isBeyond = !IsRound && (m_position < 0 || m_position > PageCount - 1);
            m_position -= isBeyond ? way / 3 : way;
            Arrange();
        }
    }

    public void OnEndDrag(PointerEventData eventData) => EndDrag();

    protected override void Awake() => m_pageSelectBar.OrNull()?.OnPressed += page => GoToScreen(page);

    protected override void OnEnable()
    {
        ControlMapping.Subscribe(GameInput.TabNext, OnTabNext, InputTrigger.Down);
        ControlMapping.Subscribe(GameInput.TabPrevious, OnTabPrevious, InputTrigger.Down);
        ((RectTransform)Transform).Resized += Arrange;
        m_hub = GetComponentInParent<HubPage>(includeInactive: true);
        m_hub.OrNull()?.OnAllSubPagesLoaded.AddListener(OnAllSubPagesLoaded);
        ShowAnew(CurrentPage < 0 ? m_startingScreen : CurrentPage);
    }

    protected override void OnDisable()
    {
        ControlMapping.Unsubscribe(GameInput.TabNext, OnTabNext);
        ControlMapping.Unsubscribe(GameInput.TabPrevious, OnTabPrevious);
        ((RectTransform)Transform).Resized -= Arrange;
        m_hub.OrNull()?.OnAllSubPagesLoaded.RemoveListener(OnAllSubPagesLoaded);
        m_dragging = false;
    }

    /// <summary>A dialog that opens takes the pages out of the player's hand.</summary>
    protected override void Update()
    {
        if (m_dragging && !CanChangePage)
        {
            EndDrag();
        }
    }

    private void OnAllSubPagesLoaded()
    {
        Arrange();
        m_hub!.SubPageCentered(CurrentPage);
    }

    private void TellCentred()
    {
        m_hub.OrNull()?.SubPageCentered(CurrentPage);
        m_onCenter.Invoke(CurrentPage);
    }

    private void ShowAnew(int page)
    {
        m_pageSelectBar.OrNull()?.SetCount(PageCount);
        ForceToScreen(page);
    }

    private void OnTabNext(float value) => Turn(1);

    private void OnTabPrevious(float value) => Turn(-1);

    private void TurnByButton(int way)
    {
        if (FTUEManager.Instance.OrNull()?.IsAnyPhaseInProgress() != true)
        {
            Turn(way);
        }
    }

    private void Turn(int way)
    {
        int page = CurrentPage + way;
        if (CanChangePage && !m_dragging && !m_isGoingRound && (IsRound || (page >= 0 && page < PageCount)))
        {
            RestartLerp(page);
        }
    }

    private void EndDrag()
    {
        if (!m_dragging)
        {
            return;
        }
        m_dragging = false;
        float way = m_position - m_dragStart;
        bool isSwipe = Time.UnscaledNow - m_dragBegan <= m_fastSwipeSeconds && Math.Abs(way) * Step > m_fastSwipeThreshold;
        float goal = isSwipe ? MathF.Round(m_dragStart) + Math.Sign(way) : MathF.Round(m_position);
        RestartLerp((int)(IsRound ? goal : Math.Clamp(goal, 0, PageCount - 1)));
        m_onEndDrag.Invoke();
    }

    /// <summary>Lets the pages glide until one is in the middle; those beyond the ends are the first and last ones once more.</summary>
    private void RestartLerp(int place)
    {
        StopRoutine(m_snap);
        float from = m_position;
        m_isGoingRound = place < 0 || place >= PageCount;
        Select(((place % PageCount) + PageCount) % PageCount);
        m_onContentChanged.Invoke();
        m_snap = StartRoutine(CurveSteps.Glide(m_transitionTime, share =>
        {
            m_position = float.Lerp(from, place, EaseUtilities.OutCubic(share));
            Arrange();
        }, () =>
        {
            (m_position, m_isGoingRound) = (CurrentPage, false);
            Arrange();
            TellCentred();
        }));
    }

    private void Select(int page)
    {
        CurrentPage = page;
        m_pageSelectBar.OrNull()?.SetNavBarSelection(page);
    }

    private void Arrange()
    {
        int count = PageCount;
        for (int i = 0; i < count; i++)
        {
            float slot = IsRound ? i + (count * MathF.Round((m_position - i) / count)) : i, distance = slot - m_position;
            var page = (RectTransform)Transform.Children[i];
            page.AnchoredPosition = page.AnchoredPosition with { X = distance * Step };
            bool isSeen = i == CurrentPage || Math.Abs(distance) * Step < Step - 0.5f;
            float opacity = float.Lerp(1, m_minimumContentOpacityWhenNotCentered, Math.Min(1, Math.Abs(distance)));
            if (m_hub.OrNull() is { } hub)
            {
                ShowInHub(hub, i, isSeen, opacity);
                continue;
            }
            page.SceneObject.SetActive(isSeen);
            if (page.GetComponent<CanvasGroup>() is { } group)
            {
                group.Alpha = opacity;
            }
        }
    }

    private static void ShowInHub(HubPage hub, int page, bool isSeen, float opacity)
    {
        if (isSeen)
        {
            hub.ShowSubPage(page);
            hub.AlterSubPageOpacity(page, opacity);
        }
        else
        {
            hub.HideSubPage(page, UISystemClosureReason.StandardClose);
        }
    }
}
