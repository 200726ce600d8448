using Corvane.Data.Drivers;
using Corvane.Meta.Economy;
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
    }
}
