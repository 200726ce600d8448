using Corvane.Data.Rewards;
using Corvane.Data.Store;
using Corvane.Localisation;
using Corvane.Screens.Rewards;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Events;

/// <summary>What a step of a live event takes, and the first thing that it brings.</summary>
public sealed class ViewRewardSchedule : ViewBase<ViewRewardScheduleParameters>
{
    private readonly string m_rankRequirementStringID = "";
    private readonly string m_rankPercentRequirementStringID = "";
    private readonly string m_scoreRequirementStringID = "";
    private readonly ViewReward m_rewardView = null!;

    public Bindable<string> Requirement { get; } = new("");

    /// <summary>Whether points are asked for, not a place.</summary>
    public Bindable<bool> ShowEPIcon { get; } = new();

    protected override void OnSetup(ViewRewardScheduleParameters parameters)
    {
        RewardScheduleDefinition step = parameters.RewardScheduleDef;
        string text = step.RequirementType switch
        {
            RewardScheduleRequirementTypes.Score => m_scoreRequirementStringID,
            RewardScheduleRequirementTypes.RankPercent => m_rankPercentRequirementStringID,
            _ => m_rankRequirementStringID,
        };
        (Requirement.Value, ShowEPIcon.Value) = (StringTable.GetString(text, step.Requirement), step.RequirementType == RewardScheduleRequirementTypes.Score);
        ViewRewardParameters? first = StoreBundleDefinition.Get(step.Reward)?.GetAllRewardViewParameters(simplified: true).FirstOrDefault();
        m_rewardView.SceneObject.SetActive(first is not null);
        if (first is not null)
        {
            m_rewardView.Setup(first);
        }
    }
}
