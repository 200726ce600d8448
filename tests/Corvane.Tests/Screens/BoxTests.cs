using Corvane.Data.Drivers;
using Corvane.Meta.Economy;
using Corvane.Race.Net;
using Corvane.Screens.Chests;
using Corvane.Screens.Race;
using Corvane.Ui.Framework;
using Server.Accounts;
using Server.Rules;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>The boxes of a player whose progress a server keeps.</summary>
public sealed class BoxTests : IDisposable
{
    private readonly OnlineGame m_game = OnlineGame.LogIn();

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void Whoever_wants_to_leave_at_once_still_sees_what_was_in_the_box()
    {
        Assert.True(m_game.RunUntil(() => MenuSystem.Instance.CurrentPage is { CurrentState: GuiPage.State.Showing } && DialogSystem.Instance.Empty));
        BundleOpeningPage.Show(answer => ChestsManager.OpenChest(ChestOrigin.VictorySlot0, answer));
        bool hasSeenAll = false;
        Assert.True(m_game.RunUntil(() =>
        {
            m_game.Press(KeyCode.Escape);
            hasSeenAll |= Scenes.FindComponent<OpenContainerSubPage>() is { ShowDoneButton.Value: true };
            return m_game.Seen.Contains("s_menu_bundle_opening") && MenuSystem.Instance.CurrentPage is { SceneName: "s_menu_home_page", CurrentState: GuiPage.State.Showing };
        }));
        Assert.True(hasSeenAll);
    }

    [Fact]
    public void A_driver_who_has_come_with_a_league_shows_itself()
    {
        m_game.Change(state =>
        {
            state.Resource(Tarvo.Enums.Resources.Trophies).Amount = 60;
            TrophyRules.Promote(new Call(m_game.Server, m_game.Server.Accounts.Find(Backend.AccountManager.AccountId)!));
        });
        Assert.True(m_game.RunUntil(() => DialogSystem.Instance.CurrentPage is { SceneName: "s_dialog_tier_unlocked", CurrentState: GuiPage.State.Showing }));
        m_game.Press(KeyCode.Return);
        Assert.True(m_game.RunUntil(() => Scenes.FindComponent<OpenContainerSubPage>() is { IsWon.Value: true }));
        Assert.Equal(CharacterDefinition.Get(Characters.Tolvek)!.Name, Scenes.FindComponent<WonView>()!.WonName);
    }

    [Fact]
    public void What_a_race_has_brought_is_still_told_after_its_box_was_opened()
    {
        var reward = new RaceRewardPageParameters
        {
            Character = Characters.Zephro,
            Position = 0,
            Rings = 14,
            Before = new PlayerProgress(20, 100, 1, 0),
            After = new PlayerProgress(50, 150, 1, 30),
            VictoryChestSlot = ChestOrigin.VictorySlot0,
            IsRowFull = false,
        };
        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.race_reward, reward);
        Assert.True(m_game.RunUntil(() => reward.FullResultsShown));
        RaceRewardPage page = Scenes.FindComponent<RaceRewardPage>()!;
        string box = page.ChestString;
        Assert.NotEmpty(box);
        Assert.Equal(("50/150", 50 / 150f), (page.TrophyProgress.Value, page.TierShareAfter.Value));

        List<ViewChestSlot> places = [];
        page.GetComponentsInChildren(includeInactive: false, places);
        places.Find(place => place.ChestSlotToTrack == ChestOrigin.VictorySlot0)!.OnChestSlotClicked();
        Assert.True(m_game.RunUntil(() => ChestsManager.GetChest(ChestOrigin.VictorySlot0) is null));
        Assert.True(m_game.RunUntil(() =>
        {
            Scenes.FindComponent<OpenContainerSubPage>()?.OnBack();
            return page.IsActiveAndEnabled && MenuSystem.Instance.CurrentState == PageStackSystem<MenuPage>.State.Open;
        }));
        Assert.Equal((box, "+30"), (page.ChestString.Value, page.TrophyChange.Value));
    }
}
