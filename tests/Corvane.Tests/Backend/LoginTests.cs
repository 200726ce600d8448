using Corvane.Backend;
using Corvane.Backend.Player;

namespace Corvane.Tests;

public sealed class LoginTests
{
    [Fact]
    public void A_player_is_there_again_after_a_restart()
    {
        using OnlineGame game = OnlineGame.LogIn();
        long account = AccountManager.AccountId;
        Assert.NotEqual(0, account);
        game.Restart();
        Assert.True(game.Connect());
        Assert.Equal((account, "Anna"), (AccountManager.AccountId, OnlineGame.Player.PlayerName));
    }
}
