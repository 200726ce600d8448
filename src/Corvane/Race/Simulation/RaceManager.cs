using Corvane.Meta.Tutorial;
using Corvane.Race.Net;
using Corvane.Race.Track;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Race.Simulation;

/// <summary>The race's rules: how many laps, who has finished, and how long the player's laps took.</summary>
public sealed class RaceManager : ComponentSingletonManager<RaceManager>
{
    private readonly AudioClip? m_anyRacerFinishedSound;
    private readonly Dictionary<int, int> m_characterLaps = [];
    private bool m_anyRacerFinished;
    private float[] m_lapTimes = [];

    /// <summary>How lap times are written.</summary>
    public enum TimeFormat { Seconds, Centiseconds, Milliseconds }

    /// <summary>Comes when the player completes a lap, with the laps that remain.</summary>
    public FastAction<int>? OnLapCompleted { get; set; }

    public RaceType RaceType { get; private set; }

    public RaceMode RaceMode { get; private set; }

    /// <summary>What is special about this race.</summary>
    public IReadOnlyList<GameplayModifier> GameplayModifiers { get; private set; } = [];

    /// <summary>Whether the race counts for nothing but practice.</summary>
    public bool IsPracticeMode { get; private set; }

    public int NumberOfLaps { get; private set; }

    /// <summary>The race clock at the start.</summary>
    public long RaceStartTime { get; private set; }

    /// <summary>The laps that the player still has to run; the last one stays.</summary>
    public int LapsRemaining { get; private set; }

    /// <summary>A racer has crossed the finish line, when the race clock was at a time within this frame.</summary>
    public void CompleteLap(Character character, RuntimeFinishLine finishLine, long time)
    {
        if (!m_characterLaps.TryGetValue(character.CharacterSessionIndex, out int left))
        {
            return;
        }
        m_characterLaps[character.CharacterSessionIndex] = --left;
        if (character.SessionPlayer is not { IsParticipant: true })
        {
            return;
        }
        if (character.IsFriendlyDominant)
        {
            CountLapTime(time);
        }
        if (left == 0)
        {
            if (!m_anyRacerFinished)
            {
                m_anyRacerFinished = true;
                UISoundEffectManager.Instance.OrNull()?.PlayAudioClip(m_anyRacerFinishedSound);
            }
            if (character.IsLocal)
            {
                finishLine.TriggerEndOfRace(character, time);
            }
        }
        else if (character.IsFriendlyDominant)
        {
            LapsRemaining = Math.Min(LapsRemaining, left);
            if (left == 1)
            {
                finishLine.TriggerFinishLineBanner();
            }
            if (left < NumberOfLaps)
            {
                OnLapCompleted.Invoke(left);
            }
        }
    }

    /// <summary>How many laps a racer has run. Uncapped it is -1 for a racer that still has to cross the line for its first one.</summary>
    public int LapsCompleted(int sessionIndex, bool uncapped = false)
    {
        if (!m_characterLaps.TryGetValue(sessionIndex, out int left))
        {
            return 0;
        }
        return uncapped ? NumberOfLaps - left : Math.Clamp(NumberOfLaps - left, 0, NumberOfLaps);
    }

    public float GetLapTimeInSecs(int lap) => lap < m_lapTimes.Length ? m_lapTimes[lap] : 0;

    /// <summary>Seconds of the completed laps and the current one.</summary>
    public float GetTotalLapTimeInSecs()
    {
        float total = 0;
        for (int lap = 0; lap <= NumberOfLaps - LapsRemaining && lap < m_lapTimes.Length; lap++)
        {
            total += m_lapTimes[lap];
        }
        return total;
    }

    public string GetLapTimeFormatted(int lap, TimeFormat format) => FormatLapTime(GetLapTimeInSecs(lap), format);

    public string GetTotalLapTimeFormatted(TimeFormat format) => FormatLapTime(GetTotalLapTimeInSecs(), format);

    public bool IsGameplayModifierActive(GameplayModifier modifier) => GameplayModifiers.Contains(modifier);

    /// <summary>Shows a time that runs, without making a string of it in each frame.</summary>
    public static void WriteLapTime(Text text, float seconds, TimeFormat format)
    {
        TimeSpan time = TimeOf(seconds);
        if (format == TimeFormat.Milliseconds)
        {
            text.Write($"{time.Minutes:00} : {time.Seconds:00} : {time.Milliseconds:000}");
        }
        else
        {
            text.Write($"{time.Minutes:00} : {time.Seconds:00} : {time.Milliseconds / 10:00}");
        }
    }

    public static string FormatLapTime(float seconds, TimeFormat format)
    {
        TimeSpan time = TimeOf(seconds);
        return format switch
        {
            TimeFormat.Seconds => $"{time.Minutes:00} : {time.Seconds:00}",
            TimeFormat.Centiseconds => $"{time.Minutes:00} : {time.Seconds:00} : {time.Milliseconds / 10:00}",
            _ => $"{time.Minutes:00} : {time.Seconds:00} : {time.Milliseconds:000}",
        };
    }

    protected override void Awake()
    {
        base.Awake();
        Session session = RaceScene.Session;
        (RaceType, RaceMode, GameplayModifiers) = (session.RaceType, session.RaceMode, session.GameplayModifiers);
        IsPracticeMode = session.IsLocalConnection && FTUEManager.Instance.OrNull()?.IsPhaseActive(FTUEPhase.FirstRace) != true;
        TeamColours.OwnTeam = session.LocalPlayer?.TeamID ?? Team.TeamA;
        NumberOfLaps = LapsRemaining = session.Track!.LapCount;
        m_lapTimes = new float[NumberOfLaps];
        QXEventDispatch.RegisterInterest(EventNames.CharacterLoadingComplete, this);
        QXEventDispatch.RegisterInterest(EventNames.StartRunning, this);
        Initialise();
    }

    protected override void OnDestroy()
    {
        QXEventDispatch.UnregisterAllInterests(this);
        base.OnDestroy();
    }

    protected override void Update()
    {
        CountLapTime(RaceScene.Session.FixedServerTimeMilliseconds);
    }

    /// <summary>Brings the player's lap forward by the race clock, as the result: on a slow machine the game's own time falls behind.</summary>
    private void CountLapTime(long now)
    {
        if (RaceScene.Session is { StartTimeMilliseconds: > 0 and var start, LocalPlayer.FinishedRace: false } && start < now)
        {
            m_lapTimes[NumberOfLaps - LapsRemaining] += TimeUtils.DeltaMillisecondsToSeconds(now - start) - GetTotalLapTimeInSecs();
        }
    }

    private static TimeSpan TimeOf(float seconds) => TimeSpan.FromMilliseconds(Math.Round(seconds * 1000.0));

    /// <summary>Nobody brings a power-up from the grid.</summary>
    private void Event_StartRunning()
    {
        RaceStartTime = RaceScene.Session.StartTimeMilliseconds;
        RaceScene.Player?.AssignPowerup(0, 0, instant: false, steal: false);
    }

    /// <summary>A racer that starts just before the line crosses it once before its first lap.</summary>
    private void Event_CharacterLoadingComplete()
    {
        m_characterLaps.Clear();
        RaceWorldInformation world = RaceScene.Road;
        foreach (Character character in RaceScene.Racers.Characters)
        {
            int index = character.CharacterSessionIndex;
            m_characterLaps[index] = NumberOfLaps + (world.GetCharacterDistanceFromFinishLine(index) < world.LapLength / 2 ? 1 : 0);
        }
    }
}
