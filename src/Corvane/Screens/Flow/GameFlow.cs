using System.Collections;
using Corvane.Backend.Player;
using Corvane.Meta;
using Corvane.Race;
using Corvane.Race.Net;
using Corvane.Race.Presentation;
using Corvane.Race.Simulation;
using Corvane.Screens.Race;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Flow;

/// <summary>Leads from the menus into a race and back.</summary>
public sealed class GameFlow : ComponentSingleton<GameFlow>
{
    /// <summary>The height in pixels that holds the pictures of a race.</summary>
    private const int SmallestAtlas = 1024;

    private readonly TransitionVisualVariant m_enterRaceTransitionVariant = TransitionVisualVariant.CutoutHorizontal;

    /// <summary>The way into a race or out of it, and the loading that the way in waits for.</summary>
    private Routine? m_flow;
    private Routine? m_loading;
    private LocalSetupData? m_localSetup;

    /// <summary>What is told of the latest race, and of the one before: whoever has left that may be in the next one when it ends.</summary>
    private RaceReport? m_report, m_reportBefore;
    private RaceStage m_stage;

    /// <summary>How far the way into a race and out of it is. One that is loaded waits for the other players. It can be left at each stage.</summary>
    private enum RaceStage { None, Loading, Loaded, Racing, Ending }

    /// <summary>From the start of loading until the menus are back.</summary>
    public bool RaceFlowInProgress => m_stage != RaceStage.None;

    /// <summary>Until the countdown begins.</summary>
    public bool RaceLoadingInProgress => m_stage is RaceStage.Loading or RaceStage.Loaded;

    /// <summary>While the race is there, until the player leaves.</summary>
    public bool RaceInProgress => m_stage is RaceStage.Loaded or RaceStage.Racing;

    /// <summary>While the race is being unloaded.</summary>
    public bool RaceEnding => m_stage == RaceStage.Ending;

    /// <summary>Whether another race follows the one being unloaded, so that no menu opens in between.</summary>
    public bool RacesAgain { get; private set; }

    /// <summary>Until the wipe that leads into a race covers the picture: what was there before is still seen.</summary>
    public bool IsWipeComing { get; private set; }

    /// <summary>What the player wants once home is there again, such as another race; null for nothing.</summary>
    public Action? WishAtHome { get; set; }

    /// <summary>Where the menus go on after the latest race.</summary>
    public MenuPageIdentifier PageAfterRace { get; private set; } = MenuPageIdentifier.home_page;

    public bool IsGameplayActive => RaceInProgress && !TimeScaler.IsTimePaused();

    private static bool IsWiping => FullScreenTransitionManager.Instance.OrNull()?.IsTransitionActive(FullScreenTransitionType.Continuous) == true;

    /// <summary>Begins a race without a server and loads it.</summary>
    public void StartLocalRace(LocalSetupData setupData)
    {
        if (RaceFlowInProgress)
        {
            QXOutput.LogWarning("A race is under way already");
            return;
        }
        m_localSetup = setupData;
        try
        {
            SessionManager.Instance!.StartLocalSession(setupData);
        }
        catch (InvalidDataException failure)
        {
            SessionManager.Instance!.EndSession(endOfRace: false);
            QXEventDispatch.GenerateEvent(EventNames.OnRaceLoadingFailed, failure);
            QXEventDispatch.GenerateEvent(EventNames.OnTrackUnloadingFinished);          // nothing was loaded, and the menus go on
            return;
        }
        StartRace(setupData.TrackDefinition.SceneName);
    }

    /// <summary>Loads the race of the current session.</summary>
    public void StartRace(string trackName)
    {
        QXEventDispatch.GenerateEvent(EventNames.HideCursor);
        if (!RaceLoadingInProgress)
        {
            Begin(StartRaceRoutine(trackName));
        }
    }

    /// <summary>Ends the race, whatever its state, and unloads it.</summary>
    /// <param name="playerAbandonedRace">The player gives up before the end.</param>
    /// <param name="goToRewards">The player is through and waits for what that brings.</param>
    public void LeaveRace(bool playerAbandonedRace = false, bool goToRewards = false)
    {
        RacesAgain = false;
        if (!RaceFlowInProgress || RaceEnding)
        {
            return;
        }
        Note(goToRewards ? "OpenRewards" : "LeaveRace");
        if (playerAbandonedRace && SessionManager.CurrentSession is { RaceMode: RaceMode.TimeTrial1P } session)
        {
            session.SendAbandoned(0, notifyLocal: true);
        }
        bool hasBegun = RaceInProgress;
        if (m_stage == RaceStage.Racing && !IsWipeComing)
        {
            Wipe();
        }
        StopRoutine(m_flow);
        StopRoutine(m_loading);
        m_stage = RaceStage.Ending;
        OverlaySystem.Instance.ShowPage(OverlayPageIdentifier.track_unloading_blocker);
        TimeScaler.UnfreezeGame();
        Begin(LeaveRaceRoutine(goToRewards, hasBegun));
    }

    /// <summary>Leaves a race against others for something else. Only a box that was won is looked at before.</summary>
    public void LeaveFor(Action wish)
    {
        bool hasWon = SessionManager.CurrentSession!.CurrentRunData.LocalPlayerPositionData is { Position: RunData.FirstPlace };
        if (!hasWon)
        {
            SessionManager.LastRace?.ShowOnce(LastRace.Part.Reward);
        }
        WishAtHome = wish;
        LeaveRace(goToRewards: hasWon);
    }

    /// <summary>Leaves a race without a server and runs it once more.</summary>
    public void RestartRace()
    {
        QXUIEffectManager.Instance.OrNull()?.PlayAudioClip(QXAudioTypes.RaceButton);
        if (RaceInProgress)
        {
            MusicManager.Instance?.FadeOutForRace();
            Wipe();
        }
        LeaveRace();
        RacesAgain = RaceFlowInProgress;
    }

    /// <summary>The game ends, perhaps in a race: what is known of the last ones is told.</summary>
    public void TellRaces()
    {
        if (RaceInProgress)
        {
            m_report!.Leave();
        }
        m_reportBefore?.Tell();
        m_report?.Tell();
    }

    protected override void Awake()
    {
        base.Awake();
        RequestPace.IsRacing = () => RaceLoadingInProgress || RaceInProgress;
        QXEventDispatch.RegisterInterest(EventNames.OnEnterStarting, this);
        QXEventDispatch.RegisterInterest(EventNames.OnRaceReadyToStart, this);
        QXEventDispatch.RegisterInterest(EventNames.OnEnterRunning, this);
        QXEventDispatch.RegisterInterest(EventNames.OnRacerFinishedRace, this);
        QXEventDispatch.RegisterInterest(EventNames.OnDisconnectWithNoReconnectIntent, this);
        QXEventDispatch.RegisterInterest(EventNames.OnSessionDisconnectRecieved, this);
    }

    protected override void OnDestroy()
    {
        QXEventDispatch.UnregisterAllInterests(this);
        base.OnDestroy();
    }

    private void Begin(IEnumerator steps)
    {
        m_flow = StartRoutine(steps);
        StartRoutine(EndIfFailed(m_flow!));
    }

    /// <summary>Whatever goes wrong on the way into a race or out of it, the player comes home.</summary>
    private IEnumerator EndIfFailed(Routine flow)
    {
        yield return flow;
        if (flow.Failure is not { } failure || flow != m_flow)
        {
            yield break;
        }
        if (RaceEnding)
        {
            yield return StartRoutine(AppFlow.UnloadRace());                // as far as it is still there
            (m_stage, RacesAgain) = (RaceStage.None, false);
            try
            {
                SessionManager.Instance!.EndSession(endOfRace: false);
            }
            finally
            {
                QXEventDispatch.GenerateEvent(EventNames.OnTrackUnloadingFinished);
            }
        }
        else
        {
            QXEventDispatch.GenerateEvent(EventNames.OnRaceLoadingFailed, failure);
            LeaveRace();
        }
    }

    /// <summary>Crash reports say how far the way into a race or out of it had come.</summary>
    private static void Note(string place) => QXEngineCore.Instance.OrNull()?.CustomKeyString("GameFlow", place);

    /// <summary>The loading screen comes behind it.</summary>
    private void Wipe()
    {
        IsWipeComing = true;
        FullScreenTransitionManager.ChangeBehind(m_enterRaceTransitionVariant, () => IsWipeComing = false);
    }

    private IEnumerator StartRaceRoutine(string trackName)
    {
        m_stage = RaceStage.Loading;
        Note("StartRaceRoutine Begin");
        PlayerStateManager.Instance!.Keep();
        MusicManager.Instance?.FadeOutForRace();
        // the search has had its wipe, and so has a race that is run once more
        bool needsWipe = !MenuSystem.Instance.Empty && !OverlaySystem.Instance.IsOpen(OverlayPageIdentifier.matchmaking);
        if (needsWipe)
        {
            Wipe();
        }
        OverlaySystem.Instance.ShowPage(OverlayPageIdentifier.battle_roster);
        while ((needsWipe && IsWiping) || OverlaySystem.Instance.IsPendingOpen(OverlayPageIdentifier.battle_roster))
        {
            yield return null;                          // the long frames of loading would make it stutter
        }
        OverlaySystem.Instance.HidePage(OverlayPageIdentifier.track_unloading_blocker);
        m_loading = StartRoutine(AppFlow.LoadRace(trackName));
        yield return m_loading;
        if (m_loading.Failure is { } failure)
        {
            QXEventDispatch.GenerateEvent(EventNames.OnRaceLoadingFailed, failure);
            LeaveRace();
            yield break;
        }
        Engine.Resources.UnloadUnused();
        Session session = RaceScene.Session;
        session.CurrentRunData.IncreaseRunStat("TrackName", session.Track!.TrackTypeName);
        session.CurrentRunData.IncreaseRunStat("TrackZone", session.Track.TrackZone.GetString());
        session.TrackLoaded();
        (m_stage, Screen.StaysAwake) = (RaceStage.Loaded, true);
        m_reportBefore?.Tell();
        // one that is told would only keep its race with all of the course
        (m_reportBefore, m_report) = (m_report is { IsUntold: true } ? m_report : null, new RaceReport(session));
        RaceScene.Racers.RemoveUnsupportedSceneObjects();
        Note("StartRaceRoutine End");
    }

    /// <param name="goToRewards">The player waits for what the race brings.</param>
    /// <param name="hasBegun">The race was loaded.</param>
    private IEnumerator LeaveRaceRoutine(bool goToRewards, bool hasBegun)
    {
        Note("LeaveRaceRoutine Begin");
        Screen.StaysAwake = false;
        QXEventDispatch.GenerateEvent(EventNames.EndRunning);
        if (goToRewards)
        {
            yield return FinishPicture.Take();          // the wipe comes meanwhile, so that the results wait for neither
        }
        while ((IsWipeComing && IsWiping) || OverlaySystem.Instance.IsPendingOpen(OverlayPageIdentifier.track_unloading_blocker))
        {
            yield return null;                          // nobody sees the race being taken apart
        }
        IsWipeComing = false;
        OverlaySystem.Instance.HidePage(OverlayPageIdentifier.battle_roster);
        Atlas.Sprites.Widen();
        yield return AppFlow.UnloadRace();
        MenuPageIdentifier next = MenuPageIdentifier.home_page;
        if (SessionManager.CurrentSession is { } session)
        {
            next = FirstRunFlow.Instance!.IsHomeStillToCome ? next : TrackUnloaderOverlay.GetPageToOpenOnRaceClosed(session.RaceType, session.RaceMode);
            session.FlagRaceAsComplete();
            if (hasBegun)
            {
                m_report!.Leave();
            }
        }
        SessionManager.Instance!.EndSession(endOfRace: true);
        if (goToRewards && TrackUnloaderOverlay.Instance.OrNull() is { } cover)
        {
            yield return cover.WaitForResults();
        }
        Note("LeaveRaceRoutine End");
        CloseRaceSession(next);
    }

    /// <summary>Nothing of the race is left: the menus come back, or it is run once more.</summary>
    private void CloseRaceSession(MenuPageIdentifier page)
    {
        (m_stage, PageAfterRace) = (RaceStage.None, page);
        QXEventDispatch.GenerateEvent(EventNames.OnTrackUnloadingFinished);
        if (RacesAgain)
        {
            RacesAgain = false;
            StartLocalRace(m_localSetup!);
        }
    }

    private void Event_OnEnterStarting()
    {
        m_stage = m_stage == RaceStage.Loaded ? RaceStage.Racing : m_stage;     // the player may be leaving it already
        QXEventDispatch.GenerateEvent(EventNames.OnStartRaceCountdown, false);
    }

    private void Event_OnRaceReadyToStart() => StartRoutine(ShrinkAtlas());

    /// <summary>
    /// The pictures behind the menus and of the loading screen, which has just gone, take 24 MB that a race does not need: its own, one above the other, are
    /// hardly higher than the window.
    /// </summary>
    private IEnumerator ShrinkAtlas()
    {
        while (GuiPageRegistry.Instance.GetGuiPageIfLoaded((int)OverlayPageIdentifier.matchmaking).OrNull() is { IsClosing: true })
        {
            yield return null;                          // as long as the search fades, its pictures would make the atlas grow again
        }
        if (RaceInProgress)
        {
            Atlas.Sprites.Shrink(Math.Max(SmallestAtlas, (int)BitOperations.RoundUpToPowerOf2((uint)Screen.Height)));
        }
    }

    private void Event_OnEnterRunning() => QXEventDispatch.GenerateEvent(EventNames.StartRunning);

    /// <summary>Whoever is through sees the results in place of the race display, but not on the way out.</summary>
    private void Event_OnRacerFinishedRace(int sessionIndex)
    {
        if (!RaceEnding && sessionIndex == RaceScene.Session.PlayerIndex && !OverlaySystem.Instance.IsOpen(OverlayPageIdentifier.race_positions))
        {
            Note("ShowRaceResults");
            OverlaySystem.Instance.HidePage(OverlayPageIdentifier.race_HUD);
            OverlaySystem.Instance.ShowPage(OverlayPageIdentifier.race_positions);
        }
    }

    private void Event_OnDisconnectWithNoReconnectIntent() => AbortLoading();

    private void Event_OnSessionDisconnectRecieved() => AbortLoading();

    /// <summary>A race whose server is gone before it began is not worth loading.</summary>
    private void AbortLoading()
    {
        if (RaceLoadingInProgress)
        {
            QXEventDispatch.GenerateEvent(EventNames.OnRaceServerLost);
            LeaveRace();
        }
    }
}
