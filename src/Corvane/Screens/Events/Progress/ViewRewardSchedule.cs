using System.Globalization;
using Corvane.Data.Rewards;
using Corvane.Data.Store;
using Corvane.Localisation;
using Corvane.Screens.Chests;
using Corvane.Screens.Rewards;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Events;

/// <summary>A step of a live event as a row: what it takes, the first thing that it brings, and whether that was taken.</summary>
public sealed class ViewRewardSchedule : ViewBase<ViewRewardScheduleParameters>
{
    private readonly ViewReward m_rewardView = null!;

    /// <summary>What is in it, if the step brings a box.</summary>
    private readonly ChestTypeDefinitionView m_boxView = null!;

    public Bindable<string> Requirement { get; } = new("");

    /// <summary>What is counted; empty where a place is asked for.</summary>
    public Bindable<string> Unit { get; } = new("");

    public Bindable<bool> IsLocked { get; } = new();

    public Bindable<bool> IsWaiting { get; } = new();

    public Bindable<bool> IsClaimed { get; } = new();

    protected override void OnSetup(ViewRewardScheduleParameters parameters)
    {
        RewardScheduleDefinition step = parameters.RewardScheduleDef;
        Requirement.Value = step.RequirementType switch
        {
            RewardScheduleRequirementTypes.Rank => StringTable.GetString("LABEL_EVENT_PLACE", step.Requirement),
            RewardScheduleRequirementTypes.RankPercent => StringTable.GetString("LABEL_EVENT_BEST_PERCENT", step.Requirement),
            _ => step.Requirement.ToString("n0", CultureInfo.CurrentCulture),
        };
        Unit.Value = step.RequirementType is RewardScheduleRequirementTypes.Rank or RewardScheduleRequirementTypes.RankPercent ? "" : StringTable.GetString(parameters.Unit);
        (IsLocked.Value, IsWaiting.Value, IsClaimed.Value) = (parameters.IsClaimed is null, parameters.IsClaimed == false, parameters.IsClaimed == true);
        m_rewardView.Show(parameters.Reward);
        m_boxView.SetUp(StoreBundleDefinition.Get(parameters.Reward)?.Chest ?? 0, showOpenVisuals: false);
    }
}
