using Corvane.Data.Rewards;
using Corvane.Localisation;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Profile;

/// <summary>What it takes to earn a reward, and how much of it is done.</summary>
public sealed class ViewProgressionReward : ViewBase<ViewProgressionRewardParameters>
{
    private readonly bool m_useVerboseUnlockDescription;

    public Bindable<string> UnlockDescription { get; } = new("");

    public Bindable<string> Progress { get; } = new("");

    public Bindable<bool> Completed { get; } = new();

    protected override void OnSetup(ViewProgressionRewardParameters parameters)
    {
        if (ProgressionRewardDefinition.Get(parameters.ProgressionReward) is not { Requirements.Count: > 0 } goal)
        {
            (UnlockDescription.Value, Progress.Value, Completed.Value) = ("", "", false);
            return;
        }
        int stage = Math.Clamp(parameters.Tier, 0, goal.Requirements.Count - 1), required = goal.ConvertDisplayData(goal.Requirements[stage]), shown = goal.ConvertDisplayData(parameters.Progress);
        UnlockDescription.Value = goal.Describe(stage, m_useVerboseUnlockDescription);
        (Progress.Value, Completed.Value) = (StringTable.GetString(Strings.LABEL_X_OF_Y, shown, required), shown >= required);
    }
}
