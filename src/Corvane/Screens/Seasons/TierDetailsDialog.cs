using Corvane.Data;
using Corvane.Data.Chests;
using Corvane.Localisation;
using Corvane.Meta.Economy;
using Corvane.Screens.Chests;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Seasons;

/// <summary>Tells what a league brings: its box for the season, and the boxes that only players of this league win.</summary>
public sealed class TierDetailsDialog : GuiPageContent<TierDetailsDialogParameters>
{
    private readonly ViewTier m_tierView = null!;
    private readonly ChestTypeDefinitionView m_seasonsChestView = null!;
    private readonly DesiredChestAndViewCombo[] m_chestViewsToPopulate = [];

    /// <summary>What trophies are good for in this league.</summary>
    public Bindable<string> Explanation { get; } = new("");

    public Bindable<bool> ContainsSeasonalChestData { get; } = new();

    /// <summary>The league has boxes of its own. On servers that are older than those, all leagues have the same ones.</summary>
    public Bindable<bool> HasBoxes { get; } = new();

    public override void OnHide(GuiPageParameters? parameters, UISystemClosureReason reason)
    {
        m_tierView.Shutdown();
        base.OnHide(parameters, reason);
    }

    protected override void OnShow(TierDetailsDialogParameters parameters)
    {
        TierDefinition tier = parameters.SelectedTierDef;
        m_tierView.Refresh(new ViewTierParameters(tier));
        Explanation.Value = tier.SeasonTrophyReset > 0 ? ViewSeason.DescribePrestige() : StringTable.GetString("TIP_TROPHIES");
        ContainsSeasonalChestData.Value = tier is { SeasonParticipation: true, SeasonChestCategory: not 0 };
        if (ContainsSeasonalChestData)
        {
            m_seasonsChestView.SetUp(ChestDefinitions.GetChestTypeFromCategory(tier.SeasonChestCategory, tier.Tier), showOpenVisuals: false);
        }
        IReadOnlyList<ChestTypeDefinition> boxes = ChestsManager.GetChestDefsForTier(tier.Tier);
        HasBoxes.Value = boxes.Count > 0;
        foreach (DesiredChestAndViewCombo wanted in m_chestViewsToPopulate)
        {
            ChestTypeDefinition? box = boxes.FirstOrDefault(one => one.Category == wanted.Category);
            wanted.ChestView.OrNull()?.SceneObject.SetActive(box is not null);
            if (box is not null)
            {
                wanted.ChestView.OrNull()?.SetUp(box.Type, showOpenVisuals: false);
            }
        }
    }
}
