using Corvane.Data;
using Corvane.Data.Chests;
using Corvane.Data.Drivers;
using Corvane.Localisation;
using Corvane.Meta.Economy;
using Corvane.Meta.Progress;
using Corvane.Meta.Roster;
using Corvane.Screens.Chests;
using Corvane.Screens.Garage;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Seasons;

/// <summary>Celebrates a new league. A driver who comes with it is there in person.</summary>
public sealed class TierUnlockedDialog : GuiPageContent<TierUnlockedDialogParameters>
{
    private readonly ViewTier[] m_tierViews = [];
    private readonly ViewDriverPreview m_driverPreview = null!;
    private IReadOnlyList<Characters> m_newDrivers = [];

    /// <summary>The league is the first with seasons, which end with a box, or all boxes that races bring hold more than before.</summary>
    public Bindable<bool> HasBoxNews { get; } = new();

    public Bindable<string> BoxNews { get; } = new("");

    public Bindable<Sprite?> BoxNewsPicture { get; } = new();

    /// <summary>Who is new tells more about itself on a page of its own.</summary>
    public override void OnBack()
    {
        base.OnBack();
        if (m_newDrivers.Count > 0)
        {
            BundleOpeningPage.Show(show => show(new ContentReceived(m_newDrivers)));
        }
    }

    protected override void OnShow(TierUnlockedDialogParameters parameters)
    {
        m_newDrivers = parameters.NewDrivers;
        foreach (ViewTier view in m_tierViews)
        {
            view.Refresh(new ViewTierParameters(parameters.SelectedTierDef));
            AtHide(view.Shutdown);
        }
        if (CharactersManager.GetCharacterDefinitionsUnlockedAtTier(parameters.SelectedTierDef.Tier) is [CharacterDefinition driver, ..])
        {
            m_driverPreview.Refresh(new ViewDriverPreviewParameters(driver.CharacterID));
            AtHide(m_driverPreview.Shutdown);
        }
        ShowBoxNews(parameters.SelectedTierDef);
    }

    private static int CoinsInBoxes(TierDefinition league) => ChestDefinitions.GetChestDefsForTier(league.Tier).Sum(box => box.SoftCurrencyAMaximum);

    private void ShowBoxNews(TierDefinition league)
    {
        TierDefinition before = TiersManager.SortedTiers.LastOrDefault(one => one.TierIndex < league.TierIndex) ?? league;
        bool beginsSeasons = league.SeasonParticipation && !before.SeasonParticipation;
        HasBoxNews.Value = beginsSeasons || CoinsInBoxes(league) > CoinsInBoxes(before);
        BoxNews.Value = StringTable.GetString(beginsSeasons ? "BOX_SEASON" : "LABEL_BIGGER_BOXES");
        BoxNewsPicture.Value = ChestDefinitions.GetChestCategoryDefinition(beginsSeasons ? league.SeasonChestCategory : ChestCategory.Emerald)?.ChestClosedIcon;
    }
}
