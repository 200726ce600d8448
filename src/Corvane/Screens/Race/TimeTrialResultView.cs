using Corvane.Data.Courses;
using Corvane.Localisation;
using Corvane.Meta.Progress;
using Corvane.Race.Simulation;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Race;

/// <summary>Shows a run against the clock: its time, the best one before it, and how much lies between them.</summary>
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

    /// <summary>There is a time to compare with.</summary>
    public Bindable<bool> HasBestTime { get; } = new();

    public Bindable<string> BestTime { get; } = new("");

    public Bindable<bool> HasTimeDifference { get; } = new();

    public Bindable<string> TimeDifferenceLabel { get; } = new("");

    public Bindable<string> TimeDifference { get; } = new("");

    public Bindable<Colour> TimeDifferenceColour { get; } = new(s_faster);

    public Bindable<string> TrackName { get; } = new("");

    public Bindable<string> Laps { get; } = new("");

    /// <summary>Shows the run, and keeps its time if it is the best one.</summary>
    public void SetUp(PlayerPositionData run, TrackDefinition track, long raceStartTime)
    {
        TimeSpan time = run.GetRunTimeSpan(raceStartTime);
        TimeSpan? best = BestTimes.Instance!.Get(track.SceneName, track.LapCount);
        NewBestTime.Value = run.DidFinish && time < (best ?? TimeSpan.MaxValue);
        Title.Value = StringTable.GetString(NewBestTime ? Strings.LABEL_TIME_TRIAL_NEW_BEST : run.DidFinish ? Strings.LABEL_TIME_TRIAL_FINISHED : Strings.LABEL_RACE_DID_NOT_FINISH);
        (HasBestTime.Value, HasTimeDifference.Value) = (best is not null, best is not null && run.DidFinish);
        BestTime.Value = TimeFormatting.LocaliseTimeTrialRaceDuration(best ?? TimeSpan.Zero);
        TimeDifference.Value = TimeFormatting.LocaliseTimeTrialRaceDifference(time, best ?? time);
        TimeDifferenceLabel.Value = StringTable.GetString(NewBestTime ? Strings.LABEL_TIME_TRIAL_FASTER : Strings.LABEL_TIME_TRIAL_SLOWER);
        TimeDifferenceColour.Value = NewBestTime ? s_faster : s_slower;
        (TrackName.Value, Laps.Value) = (track.TrackName, StringTable.GetString(Strings.LABEL_NUMBER_OF_LAPS, track.LapCount));
        if (run.DidFinish)
        {
            BestTimes.Instance.Offer(track.SceneName, track.LapCount, time);
        }
        IsCounted.Value = false;
        StartRoutine(CurveSteps.Glide(CountSeconds, share => ShowTime(run.DidFinish ? time * EaseUtilities.Ease(Easing.OutCubic, share) : TimeSpan.Zero), () => IsCounted.Value = true));
    }

    private void ShowTime(TimeSpan time) => FinishTime.Value = TimeFormatting.LocaliseTimeTrialRaceDuration(time);
}
