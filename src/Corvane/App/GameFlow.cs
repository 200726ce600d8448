using System.Collections;
using Corvane.Race.Ai;
using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Corvane.Race.Track;

namespace Corvane.App;

/// <summary>Leads from the menus into a race and back.</summary>
public sealed class GameFlow : ComponentSingleton<GameFlow>
{
    private const string RaceDisplay = "s_overlay_race_HUD";

    private Routine? m_routine;
    private LocalSetupData? m_localSetup;

    /// <summary>From the start of loading until the menus are back.</summary>
    public bool RaceFlowInProgress { get; private set; }

    /// <summary>While the race itself is on.</summary>
    public bool RaceInProgress { get; private set; }

    public bool RaceLoadingInProgress { get; private set; }

    /// <summary>Begins a race without a server and loads it.</summary>
    public void StartLocalRace(LocalSetupData setupData)
    {
        if (RaceFlowInProgress)
        {
            QXOutput.LogWarning("A race is under way already");
            return;
        }
        m_localSetup = setupData;
        SessionManager.Instance!.StartLocalSession(setupData);
        StartRace(setupData.TrackDefinition.SceneName);
    }

    public void StartRace(string trackName)
    {
        RaceFlowInProgress = RaceLoadingInProgress = true;
        m_routine = StartRoutine(StartRaceRoutine(trackName));
    }

    /// <summary>Ends the race, whatever its state, and unloads it.</summary>
    public void LeaveRace()
    {
        if (!RaceFlowInProgress || (!RaceInProgress && !RaceLoadingInProgress))
        {
            return;
        }
        StopRoutine(m_routine);
        RaceInProgress = RaceLoadingInProgress = false;
        TimeScaler.UnfreezeGame();
        m_routine = StartRoutine(LeaveRaceRoutine());
    }

    /// <summary>Leaves a race without a server and runs it once more.</summary>
    public void RestartRace()
    {
        LeaveRace();
        StartRoutine(StartAgain());
    }

    protected override void Awake()
    {
        base.Awake();
        QXEventDispatch.RegisterInterest("OnEnterStarting", this);
        QXEventDispatch.RegisterInterest("OnEnterRunning", this);
    }

    private IEnumerator StartRaceRoutine(string trackName)
    {
        yield return LoadRace(trackName);
        SessionManager.CurrentSession!.TrackLoaded();
        RaceInProgress = true;
    }

    private static IEnumerator LoadRace(string trackName)
    {
        yield return ImportAITree.Instance!.WaitForTrees();
        yield return Scenes.LoadAsync("s_game");
        yield return ProcessManager.GetSystemRef<RaceManager>().WaitForReady();
        yield return Scenes.LoadAsync(RaceDisplay);
        QXEventDispatch.GenerateEvent("OnGameSceneLoadingFinished");
        yield return TracksLoader.Instance!.LoadTrack(trackName);
        yield return CharacterLoader.Instance!.PerformCharacterLoading();
    }

    private IEnumerator LeaveRaceRoutine()
    {
        QXEventDispatch.GenerateEvent("EndRunning");
        yield return Scenes.UnloadAsync(RaceDisplay);
        if (TracksLoader.Instance is { } tracks)
        {
            yield return tracks.UnloadTrack();
        }
        yield return Scenes.UnloadAsync("s_game");
        QXEventDispatch.GenerateEvent("OnGameSceneUnloadingFinished");
        SessionManager.Instance!.EndSession(endOfRace: true);
        RaceFlowInProgress = false;
        QXEventDispatch.GenerateEvent("OnTrackUnloadingFinished");
    }

    private IEnumerator StartAgain()
    {
        while (RaceFlowInProgress)
        {
            yield return null;
        }
        StartLocalRace(m_localSetup!);
    }

    private void Event_OnEnterStarting()
    {
        RaceLoadingInProgress = false;
        QXEventDispatch.GenerateEvent("OnStartRaceCountdown", false);
    }

    private void Event_OnEnterRunning() => QXEventDispatch.GenerateEvent("StartRunning");
}
