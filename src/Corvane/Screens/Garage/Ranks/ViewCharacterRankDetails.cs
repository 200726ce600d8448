using System.Globalization;
using Corvane.Backend.Player;
using Corvane.Localisation;
using Corvane.Meta.Roster;
using Corvane.Screens.Rewards;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>What one rank of a driver takes, and what it brings.</summary>
public sealed class ViewCharacterRankDetails : ViewBase<ViewCharacterRankDetailsParameters>
{
    private readonly ViewRewardGroup m_rewards = null!;

    public Bindable<string> Level { get; } = new("");

    public Bindable<string> RequiredXP { get; } = new("");

    /// <summary>The rank has a price besides the experience.</summary>
    public Bindable<bool> HasCost { get; } = new();

    public Bindable<string> CostAmount { get; } = new("");

    public Bindable<Sprite?> CostIcon { get; } = new();

    protected override void OnSetup(ViewCharacterRankDetailsParameters parameters)
    {
        ResourceAmount? cost = CharactersManager.GetRankUpCost(parameters.RankDefinition);
        Level.Value = StringTable.GetString(Strings.LABEL_RANK, parameters.RankDefinition.Number);
        RequiredXP.Value = parameters.RankDefinition.RankXPRequired.ToString("n0", CultureInfo.CurrentCulture);
        (HasCost.Value, CostAmount.Value, CostIcon.Value) = (cost?.Amount > 0, cost?.AmountString ?? "", parameters.RankDefinition.CostIcon);
        m_rewards.Refresh(new ViewRewardGroupParameters(parameters.RankDefinition.RankBundle, Level));
    }
}
