using System.Collections;
using System.Globalization;

namespace Corvane.Ui.Framework;

/// <summary>
/// Has a page of the menus push the one before out of the picture, as if they lay side by side. The row glides by itself, or follows the finger that
/// pulls it; who lets go too early, or pulls it back, stays where he was. The page before is a picture by then, so that there is never more than one.
/// </summary>
public sealed class PageRow : ComponentSingleton<PageRow>, IDragHandler, IEndDragHandler
{
    /// <summary>Until what a new page shows behind it is drawn, too.</summary>
    private const int FramesToSettle = 3;

    /// <summary>How much of the way to the finger the row makes up for in a second, after the page had to be loaded.</summary>
    private const float CatchUpSpeed = 6;

    /// <summary>From here on what is pressed lies where it is seen, near enough.</summary>
    private const float ShareToUse = 0.98f;

    private readonly float m_transitionTime = 0.3f;

    /// <summary>A swipe that is shorter than so many seconds, and longer than this share of the window, leads on however far it went.</summary>
    private readonly float m_fastSwipeSeconds = 0.5f;
    private readonly float m_fastSwipeThreshold = 0.08f;

    /// <summary>The side from which the new page comes, or 0 while nothing moves.</summary>
    private int m_side;

    /// <summary>How much of the new page is seen, from 0 to 1.</summary>
    private float m_share;
    private PointerEventData? m_finger;
    private double m_fingerSince;
    private bool m_isPulledBack;
    private MenuPage? m_held;

    /// <summary>The page before, which stays loaded until it is clear that it goes; 0 if it stays anyway.</summary>
    private int m_kept;

    /// <summary>Whether the picture of the page before hides that another one comes.</summary>
    public bool IsCovering { get; private set; }

    /// <summary>Changes the page, and has the new one come in from a side: 1 is where lines end, -1 where they begin. While something else moves, it is there at once.</summary>
    /// <param name="side">The side.</param>
    /// <param name="change">Has the menus show the new page.</param>
    /// <param name="undo">Has them show the one before again, when the player pulls it back.</param>
    public static void Change(int side, Action change, Action undo)
    {
        if (Instance is { m_side: 0 } row && FullScreenTransitionManager.Instance is { IsFree: true })
        {
            row.m_side = side;
            row.StartRoutine(row.Turn(change, undo));
        }
        else
        {
            change();
        }
    }

    /// <summary>Gives the page that has just set off into the hand that pulls it.</summary>
    public void Follow(PointerEventData finger)
    {
        if (m_side != 0 && m_finger is null)
        {
            (m_finger, m_fingerSince, finger.PointerDrag) = (finger, Time.UnscaledNow, SceneObject);
        }
    }

    /// <summary>Only what takes drags hears where they end.</summary>
    public void OnDrag(PointerEventData eventData) { }

    public void OnEndDrag(PointerEventData eventData)
    {
        if (ReferenceEquals(eventData, m_finger))
        {
            float way = PulledShare(eventData);
            bool isSwipe = Time.UnscaledNow - m_fingerSince <= m_fastSwipeSeconds && way >= m_fastSwipeThreshold;
            (m_finger, m_isPulledBack) = (null, !isSwipe && way < 0.5f);
        }
    }

    protected override void OnDisable() => End();

    /// <summary>The share of the new page that the finger has pulled into the picture.</summary>
    private float PulledShare(PointerEventData finger) => Maths.Clamp01((finger.PressPosition - finger.Position).X / Screen.Width * ScreenSide);

    private int ScreenSide => CultureInfo.CurrentCulture.TextInfo.IsRightToLeft ? -m_side : m_side;

    private IEnumerator Turn(Action change, Action undo)
    {
        m_isPulledBack = false;
        Hold(MenuSystem.Instance.CurrentPage);
        PictureRow.Current?.Keep();
        yield return null;
        Show(0);
        MenuPage? before = MenuSystem.Instance.CurrentPage;
        KeepLoaded(MenuSystem.Instance.CurrentPageID);
        yield return ChangeUnseen(change);
        if (MenuSystem.Instance.CurrentPage == before)
        {
            End();                                                          // the page cannot be had
            yield break;
        }
        MenuPage? come = MenuSystem.Instance.CurrentPage;
        while (m_finger is { } finger && finger.PointerDrag == SceneObject)
        {
            float way = PulledShare(finger) - m_share, most = CatchUpSpeed * Time.UnscaledDelta;
            Show(m_share + Math.Clamp(way, -most, most));
            yield return null;
        }
        // what the page has asked already is answered there, and where it has led on the player stays
        bool goesBack = m_isPulledBack && DialogSystem.Instance.Empty && MenuSystem.Instance.CurrentPage == come;
        (float from, float to) = (m_share, goesBack ? 0 : 1);
        for (float time = Time.UnscaledDelta; time < m_transitionTime && from != to; time += Time.UnscaledDelta)
        {
            Show(float.Lerp(from, to, EaseUtilities.OutCubic(time / m_transitionTime)));
            if (m_share >= ShareToUse)
            {
                Hold(null);
            }
            yield return null;
        }
        Show(to);
        if (goesBack)
        {
            yield return ChangeUnseen(undo);
        }
        End();
    }

    /// <summary>Lets the pages change beneath the picture of the one before, and keeps the player from the one that has come.</summary>
    private IEnumerator ChangeUnseen(Action change)
    {
        IsCovering = true;
        Hold(null);
        MenuSystem.Instance.OnGUIPageOpened += Hold;
        change();
        while (MenuSystem.Instance.IsTransitioning)
        {
            yield return null;
        }
        MenuSystem.Instance.OnGUIPageOpened -= Hold;
        for (int i = 0; i < FramesToSettle; i++)
        {
            yield return null;
        }
        IsCovering = false;
    }

    private void Show(float share)
    {
        m_share = share;
        PictureRow.Current?.Shift = (1 - share) * ScreenSide;
    }

    private void End()
    {
        PictureRow.Current?.Forget();
        MenuSystem.Instance.OnGUIPageOpened -= Hold;
        (m_side, m_share, m_finger, IsCovering) = (0, 0, null, false);
        Hold(null);
        LetGo();
    }

    private void KeepLoaded(int page)
    {
        if (!GuiPageLoader.IsPermanentScene(page))
        {
            GuiPageLoader.LoadPermanently(m_kept = page);
        }
    }

    private void LetGo()
    {
        if (m_kept != 0)
        {
            GuiPageLoader.ReleasePermanentScene(m_kept);
            if (!MenuSystem.Instance.IsPageInStack(m_kept))
            {
                GuiPageRegistry.Instance.UnloadPage(m_kept);
            }
            m_kept = 0;
        }
    }

    private void Hold(MenuPage? page)
    {
        m_held.OrNull()?.SetCovered(false);
        m_held = page;
        page.OrNull()?.SetCovered(true);
    }
}
