using Corvane.Backend.Player;
using Corvane.Data.Courses;
using Corvane.Data.Drivers;
using Corvane.Data.Rewards;
using Corvane.Localisation;
using Corvane.Meta.Leaderboards;
using Corvane.Meta.Progress;
using Corvane.Platform.Leaderboards;
using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Race;

/// <summary>Shows a run against the clock: its time, the best one, and how much lies between it and the best one before.</summary>
public sealed class TimeTrialResultView : Component
{
    private const float CountSeconds = 0.8f;

    private static readonly Colour s_faster = Colour.Parse("#8FE6B3");
    private static readonly Colour s_slower = Colour.Parse("#FF9AA8");

    public Bindable<string> Title { get; } = new("");

    public Bindable<string> FinishTime { get; } = new("");

    /// <summary>The time has been counted up, so there is something to say about it.</summary>
    public Bindable<bool> IsCounted { get; } = new();

    public Bindable<bool> NewBestTime { get; } = new();

    /// <summary>The best time with this run.</summary>
    public Bindable<string> BestTime { get; } = new("");

    /// <summary>There was a time before to compare with.</summary>
    public Bindable<bool> HasTimeDifference { get; } = new();

    public Bindable<string> TimeDifferenceLabel { get; } = new("");

    public Bindable<string> TimeDifference { get; } = new("");

    public Bindable<Colour> TimeDifferenceColour { get; } = new(s_faster);

    public Bindable<string> TrackName { get; } = new("");

    public Bindable<string> Laps { get; } = new("");

    /// <summary>What the run means for the board of this week; empty while that is not known.</summary>
    public Bindable<string> BoardNews { get; } = new("");

    /// <summary>The run is the first of its week, which brings something.</summary>
    public Bindable<bool> HasReward { get; } = new();

    public Bindable<string> Reward { get; } = new("");

    public Bindable<Sprite?> RewardPicture { get; } = new();

    /// <summary>Shows the run, and keeps its time if it is the best one.</summary>
    public void SetUp(PlayerPositionData run, Session session)
    {
        TrackDefinition track = session.Track!;
        TimeSpan time = run.GetRunTimeSpan(session.StartTimeMilliseconds);
        TimeSpan? best = TimeToBeat.Get(session.RaceType, track.SceneName, track.LapCount);
        NewBestTime.Value = run.DidFinish && time < (best ?? TimeSpan.MaxValue);
        Title.Value = StringTable.GetString(NewBestTime ? Strings.LABEL_TIME_TRIAL_NEW_BEST : run.DidFinish ? Strings.LABEL_TIME_TRIAL_FINISHED : Strings.LABEL_RACE_DID_NOT_FINISH);
        HasTimeDifference.Value = best is not null && run.DidFinish;
        BestTime.Value = TimeFormatting.LocaliseTimeTrialRaceDuration(NewBestTime ? time : best ?? TimeSpan.Zero);
        TimeDifference.Value = TimeFormatting.LocaliseTimeTrialRaceDifference(time, best ?? time);
        TimeDifferenceLabel.Value = StringTable.GetString(NewBestTime ? Strings.LABEL_TIME_TRIAL_FASTER : Strings.LABEL_TIME_TRIAL_SLOWER);
        TimeDifferenceColour.Value = NewBestTime ? s_faster : s_slower;
        (TrackName.Value, Laps.Value) = (track.TrackName, StringTable.GetString(Strings.LABEL_NUMBER_OF_LAPS, track.LapCount));
        if (run.DidFinish)
        {
            BestTimes.Instance!.Offer(track.SceneName, track.LapCount, time);
        }
        (BoardNews.Value, HasReward.Value) = ("", false);
        if (run.DidFinish && session.RaceType == RaceType.Online)
        {
            QXEventDispatch.RegisterInterest(EventNames.OnRaceResultUpdateReceived, this);
            Event_OnRaceResultUpdateReceived();
        }
        IsCounted.Value = false;
        StartRoutine(CurveSteps.Glide(CountSeconds, share => ShowTime(run.DidFinish ? time * EaseUtilities.Ease(Easing.OutCubic, share) : TimeSpan.Zero), () => IsCounted.Value = true));
    }

    protected override void OnDisable() => QXEventDispatch.UnregisterAllInterests(this);

    /// <summary>The server has counted the run, so that the player has a place. There is none yet in a week that began meanwhile.</summary>
    private void Event_OnRaceResultUpdateReceived()
    {
        if (SessionManager.LastRace is { IsComplete: true } race)
        {
            (string? reward, RewardPicture.Value) = race.Found switch
            {
                { GatchaCardType: GachaCardType.HardCurrencyA, AmountDelta: var prisms } => (new ResourceAmount(Tarvo.Enums.Resources.HardCurrencyA, prisms).Label, ResourceDefinition.Get(Tarvo.Enums.Resources.HardCurrencyA)?.ThumbImageSprite),
                { GatchaCardType: GachaCardType.CharacterSpeed, Target: var driver } => (CharacterDefinition.Get((Characters)driver)?.Name, DriverPortraits.GetFace((Characters)driver)),
                _ => ((string?)null, (Sprite?)null),
            };
            (HasReward.Value, Reward.Value) = (reward is not null, StringTable.GetString("LABEL_TRIAL_REWARD", reward ?? ""));
            ProcessManager.GetSystemSafe<LeaderboardProvider>()?.Load(LeaderboardIdentifier.TimeTrial, isPrevious: false, LeaderboardPlayerScope.Global, 0, (_, standing) =>
                BoardNews.Value = standing is null ? "" : standing.Own is { } own ? StringTable.GetString("LABEL_TRIAL_PLACE", own.Rank) : StringTable.GetString("LABEL_TRIAL_WEEK_OVER"));
        }
    }

    private void ShowTime(TimeSpan time) => FinishTime.Value = TimeFormatting.LocaliseTimeTrialRaceDuration(time);
}
