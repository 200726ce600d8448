using System.Collections;

namespace Corvane.Ui.Framework;

/// <summary>Fades pages in and out, while their parts slide in.</summary>
public sealed class FadeTransition : GuiPageTransition
{
    private const float TransitionInTimeDialog = 0.2f;
    private const float TransitionOutTimeDialog = 0.2f;
    private const float TransitionInTimeOverlay = 0.1f;
    private const float TransitionOutTimeOverlay = 0.1f;

    private readonly float m_transitionInTimeMenu = 0.3333f;

    /// <summary>The scene lets pages go faster: the background goes before what lies behind the next page comes, and the picture would be black meanwhile.</summary>
    private readonly float m_transitionOutTimeMenu = 0.3333f;

    public static FadeTransition? Instance { get; private set; }

    public float GetTransitionInTime(GuiPage page) => page switch
    {
        { ShowDuration: >= 0 } => page.ShowDuration,
        DialogPage => TransitionInTimeDialog,
        OverlayPage => TransitionInTimeOverlay,
        _ => m_transitionInTimeMenu,
    };

    public float GetTransitionOutTime(GuiPage page) => page switch
    {
        { HideDuration: >= 0 } => page.HideDuration,
        DialogPage => TransitionOutTimeDialog,
        OverlayPage => TransitionOutTimeOverlay,
        _ => m_transitionOutTimeMenu,
    };

    protected override void Awake() => Instance = this;

    protected override IEnumerator ProcessTransitionIn(GuiPage page)
    {
        (float from, float seconds) = (page.Alpha, GetTransitionInTime(page));
        PageEntrance entrance = page.Entrance;
        for (float time = Time.UnscaledDelta; time < seconds && page != null; time += Time.UnscaledDelta)
        {
            page.Alpha = float.Lerp(from, 1, time / seconds);
            entrance.Show(time / seconds * PageEntrance.Duration);
            yield return null;
        }
        if (page != null)
        {
            page.Alpha = 1;
            entrance.Show(PageEntrance.Duration);
        }
    }

    protected override IEnumerator ProcessTransitionOut(GuiPage page)
    {
        (float from, float seconds) = (page.Alpha, GetTransitionOutTime(page));
        page.Entrance.Show(PageEntrance.Duration);
        for (float time = Time.UnscaledDelta; time < seconds && page != null; time += Time.UnscaledDelta)
        {
            page.Alpha = from * (1 - (time / seconds));
            yield return null;
        }
        if (page != null)
        {
            page.Alpha = 0;
        }
    }
}
