using Corvane.Backend;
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
}
