using Corvane.Data.Rewards;
using Corvane.Meta.LiveEvents;
using Corvane.Screens.Events;
using Corvane.Screens.Rewards;

namespace Corvane.Screens.Race;

/// <summary>Tells beside the results what the race has brought in the event of the day, and how far the next reward is.</summary>
public sealed class RaceEventProgress : Component
{
    private const float SecondsToCount = 1.2f;

    private readonly ViewRunStatSummary m_runStatSummary = null!;
    private readonly ViewProgressBar m_runStatProgressBar = null!;
    private readonly ViewReward m_runStatReward = null!;
    private IReadOnlyList<RewardScheduleDefinition> m_schedule = [];

    /// <summary>The race counted for an event that still has something to give.</summary>
    public Bindable<bool> IsShown { get; } = new();

    /// <summary>The server has told what the race has brought.</summary>
    public void Show()
    {
        EventInstance? shown = EventManager.Instance.OrNull()?.GetEventInstances()
            .FirstOrDefault(one => one is { State: EventInstanceStates.Running, StartOfRaceWasEnrolled: true } && one.GetRunStatSummaryEventEffect() is not null);
        m_schedule = shown?.ProgressRewardSchedule ?? [];
        int next = m_schedule.TakeWhile(step => step.Requirement <= shown!.StartOfRaceScore).Count();
        IsShown.Value = next < m_schedule.Count;
        if (IsShown)
        {
            m_runStatSummary.Refresh(new ViewRunStatSummaryParameters(shown));
            m_runStatProgressBar.Refresh(new ViewProgressBarParameters([.. m_schedule.Select(step => step.Requirement)], shown!.StartOfRaceScore, shown.Score));
            ShowReward(next);
            m_runStatProgressBar.StartCounting(SecondsToCount);
        }
    }

    protected override void OnEnable()
    {
        IsShown.Value = false;
        m_runStatProgressBar.OnThresholdComplete += ShowRewardAfter;
    }

    protected override void OnDisable() => m_runStatProgressBar.OnThresholdComplete -= ShowRewardAfter;

    private void ShowRewardAfter(int reached) => ShowReward(reached + 1);

    /// <summary>After the last step its reward stays.</summary>
    private void ShowReward(int step)
    {
        if (step < m_schedule.Count)
        {
            m_runStatReward.Show(m_schedule[step].Reward);
        }
    }
}
