using Corvane.Localisation;
using Corvane.Screens.Chests;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Seasons;

/// <summary>Celebrates that the season's box is certain, or that a new league has filled it better, and tells with what.</summary>
public sealed class SeasonRewardDropOverlay : GuiPageContent<SeasonRewardDropOverlayParameters>
{
    private readonly ChestTypeDefinitionView m_chestDataView = null!;
    private readonly ViewChestContentDelta m_chestContentDelta = null!;

    public Bindable<string> Title { get; } = new("");

    public Bindable<bool> IsUpgrade { get; } = new();

    protected override void OnShow(SeasonRewardDropOverlayParameters parameters)
    {
        CoverMenus();
        IsUpgrade.Value = parameters.IsUpgrade;
        Title.Value = StringTable.GetString(parameters.IsUpgrade ? "LABEL_SEASON_BOX_BETTER" : "LABEL_SEASON_BOX_SAFE");
        m_chestDataView.SetUp(parameters.UpgradedChestType, showOpenVisuals: false);
        m_chestContentDelta.SetUp(parameters.CurrentChestType, parameters.UpgradedChestType);
        QXUIEffectManager.Instance.OrNull()?.PlayAudioClip(parameters.IsUpgrade ? QXAudioTypes.SeasonRewardUpgrade : QXAudioTypes.SeasonRewardLand);
    }
}
