using Corvane.Localisation;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Profile;

/// <summary>The player's own profile, over the menus: badges, the banner and what was counted.</summary>
public sealed class PlayerProfileOverlay : GuiPageContent
{
    private readonly CabinetSubPage m_cabinet = null!;
    private readonly CustomiseBannerSubPage m_customisation = null!;

    protected internal override Selectable? FirstSelected => m_cabinet.FirstBadge.OrNull() ?? base.FirstSelected;

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        m_customisation.Begin();
        if (MenuSystem.Instance.CurrentPage is { } covered)
        {
            covered.SetCovered(true);
            AtHide(() => covered.OrNull()?.SetCovered(false));
        }
    }

    /// <summary>Asks first when something would be lost.</summary>
    public void Action_Close()
    {
        if (!m_customisation.CanSave)
        {
            ParentPage.Close();
            return;
        }
        Dialogs.Ask(new DialogGeneralInformationParameters
        {
            m_title = StringTable.GetString(Strings.BODY_PROMPT_SAVE_SELECTION),
            m_positiveButtonLabel = StringTable.GetString("BUTTON_SAVE"),
            m_negativeButtonLabel = StringTable.GetString(Strings.BUTTON_NO),
            m_confirmationCallback = () =>
            {
                m_customisation.Action_Save();
                ParentPage.Close();
            },
            m_declineCallback = ParentPage.Close,
            m_closeButtonEnabled = false,
        });
    }
}
