using Corvane.Backend.Player;
using Corvane.Platform;
using Tarvo.Enums;
using Resources = Tarvo.Enums.Resources;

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

    [Fact]
    public void An_offer_that_the_player_has_already_is_known()
    {
        using OnlineGame game = OnlineGame.Start();
        (StoreBundleCategory Category, int Item, bool IsOwned)[] table =
        [
            (StoreBundleCategory.Character, (int)Characters.Zephro, true),
            (StoreBundleCategory.Glimlet, (int)Glimlet.ProjectileRocket, false),
            (StoreBundleCategory.ProfileItem, (int)OnlineGame.Player.ProfileLoadout.Frame, true),
            (StoreBundleCategory.ProfileItem, (int)ProfileItem.StarsFrame, false),
            (StoreBundleCategory.ProfileItem, (int)OnlineGame.Player.ProfileLoadout.Title, false),
            (StoreBundleCategory.Resource, (int)Resources.SoftCurrencyA, false),
            (StoreBundleCategory.ChestCategory, (int)ChestCategory.Gold, true),
        ];
        foreach ((StoreBundleCategory category, int item, bool isOwned) in table)
        {
            Assert.Equal((category, item, isOwned), (category, item, OnlineGame.Player.IsBundlePurchased(new ClientDataApi.StoreBundleContent { Category = category, Item = item })));
        }
    }
}
