using Corvane.Backend;
using Corvane.Screens.Lobby;
using Corvane.Ui.Framework;
using Server.Accounts;
using Server.Rules;
using Tarvo.Enums;
using Resource = Tarvo.Enums.Resources;

namespace Corvane.Tests;

/// <summary>The menus of a player who has won something, while a server answers late.</summary>
public sealed class PageOnlineTests : IDisposable
{
    private readonly OnlineGame m_game = OnlineGame.LogIn();

    public void Dispose() => m_game.Dispose();

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void Whoever_presses_at_random_finds_the_way_home(int seed)
    {
        m_game.Change(state =>
        {
            var call = new Call(m_game.Server, m_game.Server.Accounts.Find(AccountManager.AccountId)!);
            Chests.Fill(call, state.Chest(ChestOrigin.VictorySlot0), ChestType.ZKRTuneUpSTier01, ChestStatus.Unlocked);
            Chests.Fill(call, state.Chest(ChestOrigin.VictorySlot1), ChestType.ZKRTuneUpSTier01, ChestStatus.Locked);
            state.Quest(QuestSlot.Slot1).Status = QuestStatus.Complete;
            state.Character(Characters.Zephro).Rank!.Xp = 45;
            state.Cards(Glimlet.ProjectileRocket).Amount = 5;
            (state.Resource(Resource.SoftCurrencyA).Amount, state.Resource(Resource.HardCurrencyA).Amount, state.Resource(Resource.Level).Amount) = (5000, 500, 5);
        });
        Assert.Empty(new RandomPlayer(seed, m_game.Frames).Play(1500));
    }
    /// <summary>The list of best times lies between the button and all others.</summary>
    [Fact]
    public void Keys_lead_over_the_best_times_to_what_their_places_bring()
    {
        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.time_trial_page);
        Assert.True(m_game.RunUntil(() => Scenes.FindComponent<TimeTrialPage>() is { ShowsBoard: true, ParentPage.IsUsable: true }), string.Join('\n', m_game.Written));
        m_game.Frames(60);
        for (int i = 0; i < 8; i++)
        {
            m_game.Press(KeyCode.UpArrow);
            m_game.Frames(10);
            if (QXSelectableController.Instance!.CurrentlySelected?.GetComponentInChildren<Text>(true)?.Content == "Rewards")
            {
                return;
            }
        }
        Assert.Fail($"Keys are at {QXSelectableController.Instance!.CurrentlySelected}");
    }
}
