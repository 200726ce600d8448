using Corvane.Data;
using Corvane.Meta;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Home;

/// <summary>The page on which the game opens.</summary>
public sealed class HomeRunSubPage : GuiPageContent
{
    private HomeStage m_stage = null!;

    public override void OnShow() => m_stage.Show(CharacterDefinition.Get(CharactersManager.Instance!.GetCurrentCharacter())!);

    public void Action_SelectPracticeRace() => MenuSystem.Instance!.MoveToPage("lobby_setup");

    public void Action_OpenSettings() => MenuSystem.Instance!.MoveToPage("settings");

    public void Action_Exit() => Application.Quit();
}
