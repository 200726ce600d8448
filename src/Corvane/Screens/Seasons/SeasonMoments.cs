using Corvane.Race.Presentation;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Seasons;

/// <summary>How the great moments of a season are staged: they come and go behind a wipe, and the music makes room for them.</summary>
public static class SeasonMoments
{
    private const float SecondsToFade = 0.3f;
    private const float LowVolume = 0.05f;

    public static void Open(OverlayPageIdentifier page, GuiPageParameters? parameters = null) => OverlaySystem.Instance.ShowPage(TransitionVisualVariant.CutoutDiagonal, page, parameters);

    public static void Close(GuiPage page) => FullScreenTransitionManager.ChangeBehind(TransitionVisualVariant.CutoutDiagonalReverse, () => page.OrNull()?.Close());

    /// <summary>Turns the music low, and returns what turns it up again.</summary>
    public static Action DuckMusic()
    {
        MusicManager.Instance?.FadeCurrentTrackToDesiredVolume(SecondsToFade, LowVolume);
        return static () => MusicManager.Instance?.FadeCurrentTrackToDesiredVolume(SecondsToFade, 1);
    }
}
