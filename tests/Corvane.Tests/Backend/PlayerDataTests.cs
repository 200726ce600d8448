using Corvane.Backend.Player;
using Corvane.Meta.Progress;
using Corvane.Platform;
using Corvane.Screens.Profile;
using Server.Accounts;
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
    public void An_update_that_comes_twice_counts_once()
    {
        using OnlineGame game = OnlineGame.Start();
        int before = OnlineGame.Player.GetResourceAmount(Resources.SoftCurrencyA);
        var won = new StateServerApi.PlayerStateDelta { Resources = [new StateServerApi.Resource { Type = Resources.SoftCurrencyA, Amount = 50 }] };
        var update = new StateServerApi.PlayerStateUpdate { UpdateId = "1.1", Updates = [new StateServerApi.PlayerStateUpdateOperation { Operation = UpdateOperations.Inc, Delta = won }] };
        OnlineGame.Player.IngestUpdate(update);
        OnlineGame.Player.IngestUpdate(update);
        Assert.Equal(before + 50, OnlineGame.Player.GetResourceAmount(Resources.SoftCurrencyA));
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

    [Fact]
    public void A_players_card_tells_the_way_to_the_next_league_the_share_of_wins_and_what_was_used_most()
    {
        using OnlineGame game = OnlineGame.Start();
        StateServerApi.PlayerState record = OnlineGame.Player.ToRecord();
        (record.AccountId, record.Tier, record.Resource(Resources.Trophies).Amount) = (7, TiersManager.SortedTiers[1].Tier, TiersManager.SortedTiers[1].EntryTrophies);
        (record.Counter(Counters.RacesRun).Value, record.Counter(Counters.RacesWon).Value, record.Counter(Counters.DistanceDriven).Value) = (8, 2, 10_000);
        (record.Character(Characters.Zephro).Uses, record.Character(Characters.Kestra).Uses) = (3, 5);
        ViewPlayer card = new SceneObject("card").AddComponent<ViewPlayer>();
        card.Setup(new ViewPlayerParameters(new PlayerState(record)));
        Assert.Equal((false, "25.00%", "6.21/10.00", "Kestra"), (card.IsLocalPlayer.Value, card.StatWinPercentage.Value, card.StatDistanceDriven.Value, card.StatFavouriteDriver.Value));
        Assert.Equal((float)TiersManager.SortedTiers[1].EntryTrophies / TiersManager.SortedTiers[2].EntryTrophies, card.TrophyProgress.Value);
    }
}
