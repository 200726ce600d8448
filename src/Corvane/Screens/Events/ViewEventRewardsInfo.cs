using System.Globalization;
using Corvane.Data.Rewards;
using Corvane.Screens.Rewards;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Events;

/// <summary>Lists what each step of an event brings, all things of it side by side.</summary>
public sealed class ViewEventRewardsInfo : ViewBase<ViewEventRewardsInfoParameters>
{
    private readonly ViewRewardGroup[] m_rewardInfoEntries = [];

    /// <summary>What all players win together, if the event has that.</summary>
    private readonly ViewRewardGroup m_communityRewardInfoEntry = null!;

    protected override void OnSetup(ViewEventRewardsInfoParameters parameters)
    {
        IReadOnlyList<RewardScheduleDefinition> steps = parameters.EventInstance.ProgressRewardSchedule;
        for (int i = 0; i < m_rewardInfoEntries.Length; i++)
        {
            m_rewardInfoEntries[i].SetActive(i < steps.Count);
            if (i < steps.Count)
            {
                m_rewardInfoEntries[i].Refresh(new ViewRewardGroupParameters(parameters.EventInstance.GetReward(steps[i]), (i + 1).ToString(CultureInfo.CurrentCulture)));
            }
        }
        m_communityRewardInfoEntry.SetActive(parameters.EventInstance.ProgressOnEndRewardSchedule.Count > 0);
        if (parameters.EventInstance.ProgressOnEndRewardSchedule is [{ } shared, ..])
        {
            m_communityRewardInfoEntry.Refresh(new ViewRewardGroupParameters(parameters.EventInstance.GetReward(shared), ""));
        }
    }
}
