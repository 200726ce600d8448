using Corvane.Meta.LiveEvents;
using Corvane.Meta.Roster;
using Corvane.Screens.Flow;
using Corvane.Screens.Lobby;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Home;

/// <summary>The page on which the game opens, and to which every race leads back.</summary>
public sealed class HomeRunSubPage : GuiPageContent
{
    private readonly HomeStage m_stage = null!;

    public Bindable<bool> AppOffline { get; } = new();

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        AppOffline.Value = AppFlow.Offline;
        m_stage.Show(CharactersManager.Instance!.GetCurrentCharacter());
        OverlaySystem.Instance.ShowPage(OverlayPageIdentifier.navigation);
        OverlaySystem.Instance.ShowPage(OverlayPageIdentifier.feedback_message);
        QXEventDispatch.GenerateEvent("ShowHomePage");
    }

    public override void OnHide(GuiPageParameters? parameters, UISystemClosureReason reason)
    {
        base.OnHide(parameters, reason);
        QXEventDispatch.GenerateEvent("HideHomePage");
    }

    /// <summary>Looks for a race against others, as the events of the day want it.</summary>
    public void Action_OnRaceButtonPressed() => OverlaySystem.Instance.ShowPage(
        OverlayPageIdentifier.matchmaking,
        new MatchmakingPageParameters(RaceMode.Team2P, gameplayModifiers: [.. EventManager.Instance.OrNull()?.ActiveGameplayModifiers ?? []]));

    public void Action_SelectPracticeRace() => MenuSystem.Instance.MoveToPage(MenuPageIdentifier.lobby_setup);

    public void Action_OpenSettings() => MenuSystem.Instance.MoveToPage(MenuPageIdentifier.settings);
}
