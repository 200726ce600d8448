using System.Collections;
using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Corvane.Ui.Kit;

namespace Corvane.Race.Presentation;

/// <summary>Tells the ear how the race stands: the countdown, the laps and the finish, and the music that belongs to each.</summary>
public sealed class RaceSignals : Component
{
    private const int CountdownNumbers = 3;

    protected override void Awake()
    {
        QXEventDispatch.RegisterInterest("OnStartRaceCountdown", this);
        QXEventDispatch.RegisterInterest("OnEnterRunning", this);
        QXEventDispatch.RegisterInterest("OnRacerFinishedRace", this);
    }

    protected override void Start()
    {
        MusicManager.Instance?.PlayIntroMusic(SessionManager.CurrentSession!.Track!);
        RaceManager.Instance!.OnLapCompleted += OnLapCompleted;
    }

    protected override void OnDestroy() => QXEventDispatch.UnregisterAllInterests(this);

    private static void Play(string signal) => UISoundEffectManager.Instance?.PlayAudioClip(Resources.Load<AudioClip>(signal));

    private void Event_OnStartRaceCountdown(bool fixedTime) => StartRoutine(CountDown(fixedTime));

    /// <summary>Sounds once a second before the start; a race that goes on after a pause is counted in on the game's own clock.</summary>
    private IEnumerator CountDown(bool fixedTime)
    {
        double end = fixedTime ? Time.UnscaledNow + CountdownNumbers : 0;
        for (int number = CountdownNumbers; number > 0; number--)
        {
            while (SecondsLeft() > number)
            {
                yield return null;
            }
            Play($"countdown_{CountdownNumbers - number + 1}");
        }
        if (fixedTime)
        {
            while (SecondsLeft() > 0)
            {
                yield return null;
            }
            Play("go");
        }

        double SecondsLeft() => fixedTime ? end - Time.UnscaledNow
            : SessionManager.CurrentSession is { } session ? (session.StartTimeMilliseconds - session.FixedServerTimeMilliseconds) / 1000.0 : 0;
    }

    private void Event_OnEnterRunning()
    {
        Play("go");
        MusicManager.Instance?.PlayLapMusic(RaceManager.Instance!.NumberOfLaps);
    }

    private void OnLapCompleted(int left)
    {
        if (left != 1)
        {
            Play("lap");
            return;
        }
        Play("last_lap");
        MusicManager.Instance?.PlayFinalLapMusic(pause: true);
    }

    private void Event_OnRacerFinishedRace(int sessionIndex)
    {
        Session session = SessionManager.CurrentSession!;
        int home = session.Players.Count(player => player.FinishedRace);
        if (sessionIndex == session.PlayerIndex)
        {
            Play(home == 1 ? "finish_line_first" : "finish_line");
            MusicManager.Instance?.PlayOutroMusic();
        }
        else if (home == 1)
        {
            Play("first_home");
        }
    }
}
