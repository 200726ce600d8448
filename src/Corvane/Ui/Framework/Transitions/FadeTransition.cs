using System.Collections;

namespace Corvane.Ui.Framework;

/// <summary>
/// Fades pages in and out, while their parts slide in. A page stays visible for long when it goes and comes quickly, so that the bare
/// background is seen for a blink only.
/// </summary>
public sealed class FadeTransition : GuiPageTransition
{
    private readonly float m_transitionInTimeMenu = 0.24f;

    /// <summary>Together with the loading, which goes on meanwhile, the next page is to be seen within a tenth of a second.</summary>
    private readonly float m_transitionOutTimeMenu = 0.08f;

    public static FadeTransition? Instance { get; private set; }

    public float GetTransitionInTime(GuiPage page) => page.ShowDuration >= 0 ? page.ShowDuration : m_transitionInTimeMenu;

    public float GetTransitionOutTime(GuiPage page) => page.HideDuration >= 0 ? page.HideDuration : m_transitionOutTimeMenu;

    protected override void Awake() => Instance = this;

    protected override IEnumerator ProcessTransitionIn(GuiPage page)
    {
        (float from, float seconds) = (page.Alpha, GetTransitionInTime(page));
        PageEntrance entrance = page.Entrance;
        for (float time = Time.UnscaledDelta; time < Math.Max(seconds, PageEntrance.Duration) && page != null; time += Time.UnscaledDelta)
        {
            page.Alpha = float.Lerp(from, 1, EaseUtilities.OutCubic(Maths.Clamp01(time / seconds)));
            entrance.Show(time);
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
            page.Alpha = from * (1 - EaseUtilities.InQuad(time / seconds));
            yield return null;
        }
        if (page != null)
        {
            page.Alpha = 0;
        }
    }
}
