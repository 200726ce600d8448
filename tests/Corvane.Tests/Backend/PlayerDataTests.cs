using Corvane.Backend.Player;
using Corvane.Platform;
using Tarvo.Enums;

namespace Corvane.Tests;

public sealed class PlayerDataTests
{
    [Fact]
    public void Only_a_player_who_is_not_signed_in_can_take_another_name_and_keeps_it()
    {
        using OnlineGame game = OnlineGame.Start();
        List<(bool, Strings)> answers = [];
        PlayerDataManager.SetPlayerName("Berta", (isDone, reason) => answers.Add((isDone, reason)));
        QXDeviceAccount.SignOut();
        PlayerDataManager.SetPlayerName("Berta", (isDone, reason) => answers.Add((isDone, reason)));
        Assert.Equal([(false, Strings.LABEL_ERROR_PLAYER_NAME_SIGNED_IN), (true, 0)], answers);
        game.Restart();
        Assert.Equal("Berta", OnlineGame.Player.PlayerName);
    }
}
