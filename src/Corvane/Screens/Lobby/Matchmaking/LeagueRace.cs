using Corvane.Meta.LiveEvents;
using Corvane.Meta.Progress;
using Corvane.Screens.Seasons;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Lobby;

/// <summary>The way into a race against others, from wherever the menus lead to one.</summary>
public static class LeagueRace
{
    /// <summary>Looks for a race, as the events of the day want it. Shortly before a season's end the player is asked first.</summary>
    public static void Begin()
    {
        if (SeasonManager.ShouldShowSeasonMayNotCountNotice)
        {
            DialogSystem.Instance.ShowPage(DialogPageIdentifier.season_end_warning, new SeasonEndSoonDialogParameters(Search));
        }
        else
        {
            Search();
        }
    }

    /// <summary>What every race against others begins with, for the ear as well: the button that leads here may do other things, too.</summary>
    public static void Search(MatchmakingPageParameters race)
    {
        QXUIEffectManager.Instance.OrNull()?.PlayAudioClip(QXAudioTypes.RaceButton);
        OverlaySystem.Instance.ShowPage(TransitionVisualVariant.CutoutDiagonal, OverlayPageIdentifier.matchmaking, race);
    }

    private static void Search() =>
        Search(new MatchmakingPageParameters(RaceMode.Team2P, gameplayModifiers: [.. EventManager.Instance.OrNull()?.ActiveGameplayModifiers ?? []]));
}
