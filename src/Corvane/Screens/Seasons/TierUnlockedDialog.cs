using Corvane.Data.Drivers;
using Corvane.Meta.Roster;
using Corvane.Screens.Garage;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Seasons;

/// <summary>Celebrates a new league. A driver who comes with it is there in person.</summary>
public sealed class TierUnlockedDialog : GuiPageContent<TierUnlockedDialogParameters>
{
    private readonly ViewTier[] m_tierViews = [];
    private readonly ViewDriverPreview m_driverPreview = null!;

    protected override void OnShow(TierUnlockedDialogParameters parameters)
    {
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
