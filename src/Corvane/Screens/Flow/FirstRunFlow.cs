using System.Collections;
using Corvane.Backend.Player;
using Corvane.Backend.Requests;
using Corvane.Data;
using Corvane.Data.Courses;
using Corvane.Meta.Platform;
using Corvane.Meta.Roster;
using Corvane.Meta.Tutorial;
using Corvane.Race.Net;
using Corvane.Screens.App;
using Corvane.Ui.Framework;
using StateServerApi;
using Tarvo.Enums;
using GameDefinitions = ClientDataApi.GameDefinitions;

namespace Corvane.Screens.Flow;

/// <summary>What a new player meets before the first page: a name, a way to steer, and a first race with its lessons. Whoever wants to can drive that again.</summary>
public sealed class FirstRunFlow : ComponentSingleton<FirstRunFlow>
{
    /// <summary>A first race that could not be driven comes again when the program starts the next time.</summary>
    private bool m_hasOfferedRace;

    /// <summary>Somebody new came in since the program has begun.</summary>
    private bool m_hasNewPlayer;

    /// <summary>The player drives the first race. The first page comes after it.</summary>
    public bool IsFirstRaceActive { get; private set; }

    /// <summary>The player was led to practice before home was ever seen. The way out of that race leads there, where the first box waits.</summary>
    public bool IsHomeStillToCome { get; set; }

    /// <summary>Steps that end once nothing of it is left to do, or the first race has begun.</summary>
    /// <param name="forceFtue">The first race comes again.</param>
    public IEnumerator RunFirstTimeFlow(bool forceFtue)
    {
        NotificationManager.TryPromptForNotifications();
        while (OfflineChoices.AreBeingTold)
        {
            yield return null;                                              // whoever has driven without a server is not new
        }
        FTUEManager tutorial = FTUEManager.Instance!;
        tutorial.AttemptPhase(FTUEPhase.FirstBoot, out bool isNewPlayer);
        if (isNewPlayer)
        {
            m_hasNewPlayer = true;
            yield return SetUpPlayer();
        }
        if (m_hasNewPlayer)
        {
            NotificationManager.TryPromptForNotifications();                // only once the terms are agreed to, which may be after the first race
        }
        if (forceFtue || !m_hasOfferedRace)
        {
            m_hasOfferedRace = true;
            BeginFirstRace();
            while (IsFirstRaceActive && !GameFlow.Instance!.RaceFlowInProgress)
            {
                yield return null;
                IsFirstRaceActive &= tutorial.IsAnyPhaseInProgress();       // a script that cannot begin the race is over
            }
        }
    }

    /// <summary>The script of the first race wants it to begin; one that is run once more is on its way already.</summary>
    public void StartTutorialRace()
    {
        if (!GameFlow.Instance!.RaceFlowInProgress)
        {
            StartTutorialRace(DataManager.GameDefinitions!);
        }
    }

    /// <summary>For developers: has the server take note of all phases.</summary>
    public static void SkipFTUE() => RESTQueue.PostWithAuthorization(Endpoints.DebugCancelFTUE, new PlayerStateRefreshRequest(), RESTDispatch.CreateBinaryResponseHandler((_, _) => { }));

    /// <summary>The first race is over, or begins anew with its lessons.</summary>
    /// <param name="wasThere">It could be loaded: whoever leaves it does not want it, and finds it in the settings.</param>
    public void OnRaceUnloaded(bool wasThere)
    {
        FTUEManager tutorial = FTUEManager.Instance!;
        tutorial.ExitCurrentPhase();
        if (GameFlow.Instance!.RacesAgain)
        {
            BeginFirstRace();
        }
        else
        {
            IsFirstRaceActive = false;
            tutorial.SetPhaseOverride(FTUEPhase.None);
            if (wasThere)
            {
                tutorial.TrySetCompletePhase(FTUEPhase.FirstRace, forceSkip: true, onCompletion: null);
            }
        }
    }

    /// <summary>
    /// The page on which the player comes in. That is home, but the first time it leads on to practice, before anybody meets others: then home waits behind it, and
    /// nobody sees its buttons come and go.
    /// </summary>
    public static MenuPageIdentifier AttemptFtue()
    {
        FTUEManager tutorial = FTUEManager.Instance!;
        if (Instance!.IsHomeStillToCome || AppFlow.Offline || AppFlow.Instance!.SkipsFirstRun || PlayerStateManager.Instance!.LocalPlayerState.GetCounterState(Counters.RacesRun).Value > 0)
        {
            return MenuPageIdentifier.home_page;
        }
        tutorial.AttemptPhase(FTUEPhase.FirstLeagueRace260, out bool isFirstTime);
        Instance.IsHomeStillToCome = isFirstTime && tutorial.GetPhaseStartedCount(FTUEPhase.FirstLeagueRace260) <= 1;
        if (!Instance.IsHomeStillToCome)
        {
            EndWayToPractice();                                             // whoever has closed the game there
        }
        return Instance.IsHomeStillToCome ? MenuPageIdentifier.lobby_setup : MenuPageIdentifier.home_page;
    }

    /// <summary>Whoever goes on needs nobody who says why practice comes before home.</summary>
    public static void EndWayToPractice() => FTUEManager.Instance?.TrySetCompletePhase(FTUEPhase.FirstLeagueRace260, forceSkip: false, onCompletion: null);

    /// <summary>The game ends or begins anew, and leads to the first page by itself.</summary>
    public void AppReloading()
    {
        StopAllRoutines();
        IsFirstRaceActive = false;
    }

    private void BeginFirstRace()
    {
        FTUEManager.Instance!.AttemptPhase(FTUEPhase.FirstRace, out bool isRacing);
        IsFirstRaceActive |= isRacing;
    }

    private static IEnumerator SetUpPlayer()
    {
        bool isWaiting = true;
        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.first_boot_setup, new FirstBootDialogParameters(() => isWaiting = false), replaceCurrent: true);
        while (isWaiting)
        {
            yield return null;
        }
    }

    /// <summary>Everybody drives it with the same teams, whatever else the player owns.</summary>
    private static void StartTutorialRace(GameDefinitions definitions)
    {
        Glimlet[] powerUps = [.. (definitions.GlimletInitialLoadout ?? []).Select(slot => slot!.Glimlet)];
        GameFlow.Instance!.StartLocalRace(new LocalSetupData
        {
            RaceType = RaceType.FTUE,
            TrackDefinition = TrackDefinition.GetAll().First(track => track.TrackType == Tracks.FTUETrack),
            CharactersTeamA = [.. (definitions.CharacterInitialLoadout ?? []).Select(slot => Beginner(slot!.Character))],
            CharactersTeamB = [.. (definitions.FtueOpponents ?? []).Select(slot => Beginner(slot!.Character))],
            GlimletsTeamA = powerUps,
            GlimletsTeamB = powerUps,
        });
    }

    private static LocalSetupData.CharacterData Beginner(Characters driver) =>
        new(driver) { SpeedLevel = 1, PowerLevel = 1, TechniqueLevel = 1, CarParts = CarPartsManager.GetInitialCarPartsForCharacter(driver) };
}
