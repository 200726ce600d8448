using Corvane.Localisation;
using Corvane.Screens.Flow;
using Corvane.Screens.Lobby;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Profile;

/// <summary>The player's own profile, over the menus: badges, the banner and what was counted.</summary>
public sealed class PlayerProfileOverlay : GuiPageContent
{
    /// <summary>The place of the achievements among the tabs.</summary>
    private const int Achievements = 1;

    private readonly TabView m_tabs = null!;
    private readonly CabinetSubPage m_cabinet = null!;
    private readonly CustomiseBannerSubPage m_customisation = null!;

    /// <summary>Races count for achievements only with a server.</summary>
    public Bindable<bool> CanRace { get; } = new();

    protected internal override Selectable? FirstSelected => m_cabinet.FirstBadge.OrNull() ?? base.FirstSelected;

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        CanRace.Value = !AppFlow.Offline;
        AtHide(m_cabinet.ForgetNews);
        m_tabs.TryExit = Leave;
        m_customisation.Begin();
        if (parameters is PlayerProfileOverlayParameters { BeginsWithAchievements: true })
        {
            m_tabs.Select(Achievements);
        }
        CoverMenus();
    }

    public void Action_ChangeName() => DialogSystem.Instance.ShowPage(DialogPageIdentifier.name_change);

    /// <summary>Goes where most of the achievements are made.</summary>
    public void Action_Race() => Leave(() =>
    {
        ParentPage.Close();
        LeagueRace.Begin();
    });

    /// <summary>From the choices for a part of the banner this leads back to the banner.</summary>
    public void Action_Close()
    {
        if (m_customisation.Customising)
        {
            m_customisation.Action_CancelCustomisation();
        }
        else
        {
            Leave(null);
        }
    }

    /// <summary>Asks first about a banner that was tried on.</summary>
    /// <param name="leadOn">What comes then; null for nothing but the menus below.</param>
    private void Leave(Action? leadOn)
    {
        Action? leave = leadOn is null ? null : () =>
        {
            m_customisation.Discard();
            leadOn();
        };
        m_customisation.Action_ExitCustomisation();                         // what is tried on is asked for, too
        if (!m_customisation.LoadoutLocked)
        {
            CloseOrSave(m_customisation.LoadoutChanged, m_customisation.Action_CopySelectionToLoadout, leave, canStay: true);
            return;
        }
        Dialogs.Ask(new DialogGeneralInformationParameters
        {
            m_title = StringTable.GetString(Strings.BODY_PROMPT_LOSE_SELECTION),
            m_positiveButtonLabel = StringTable.GetString("BUTTON_OK"),
            m_negativeButtonLabel = StringTable.GetString("BUTTON_CANCEL"),
            m_confirmationCallback = leave ?? ParentPage.Close,
            m_startsAtNegativeButton = true,
        });
    }
}
