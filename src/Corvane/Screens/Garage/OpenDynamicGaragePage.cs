using Corvane.Screens.Lobby;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>Opens the garage on the team or set that the page is about from which it is opened.</summary>
public sealed class OpenDynamicGaragePage : Component
{
    private readonly DynamicPageEntry m_dynamicPageChoice = DynamicPageEntry.Garage;
    private readonly CharacterLoadout m_characterLoadout = CharacterLoadout.Loadout1;

    public void OpenPage() => MenuSystem.Instance.MoveToPage(MenuPageIdentifier.garage_page, new DynamicGaragePageLoadParameters
    {
        PageEntry = m_dynamicPageChoice,
        TargetCharacterLoadout = m_characterLoadout,
        IsSoloMode = MenuSystem.Instance.CurrentPageID == (int)MenuPageIdentifier.time_trial_page || ProcessManager.GetSystemSafe<PrivateRaceManager>()?.Cache.Lobby?.Race.Mode == RaceMode.Solo4P,
    });
}
