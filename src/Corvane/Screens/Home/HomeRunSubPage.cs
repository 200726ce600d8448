using Corvane.Meta.Roster;
using Corvane.Screens.Lobby;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Home;

/// <summary>The page on which the game opens.</summary>
public sealed class HomeRunSubPage : GuiPageContent
{
    private readonly HomeStage m_stage = null!;

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        m_stage.Show(CharactersManager.Instance!.GetCurrentCharacter());
    }

    public void Action_OnRaceButtonPressed() =>
        OverlaySystem.Instance.ShowPage(OverlayPageIdentifier.matchmaking, new MatchmakingPageParameters(RaceMode.Team2P));

    public void Action_SelectPracticeRace() => MenuSystem.Instance.MoveToPage(MenuPageIdentifier.lobby_setup);

    public void Action_OpenSettings() => MenuSystem.Instance.MoveToPage(MenuPageIdentifier.settings);

    public void Action_Exit() => Application.Quit();
}
