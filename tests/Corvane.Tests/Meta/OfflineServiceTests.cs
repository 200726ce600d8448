using Corvane.Backend.Player;
using Corvane.Backend.Requests;
using Corvane.Data.LiveEvents;
using Corvane.Meta.Economy;
using Corvane.Meta.LiveEvents;
using Corvane.Meta.Profile;
using Corvane.Meta.Progress;
using Corvane.Meta.Roster;
using Tarvo.Enums;
using Resource = Tarvo.Enums.Resources;

namespace Corvane.Tests;

public sealed class OfflineServiceTests
{
    [Fact]
    public void Without_a_server_every_service_says_no_and_nothing_waits()
    {
        using OnlineGame game = OnlineGame.Start();
        var price = new ResourceAmount(Resource.SoftCurrencyA, 1);
        var answers = new List<bool>();
        void Hear(ContentReceived? content) => answers.Add(content is not null);

        ChestsManager.OpenChest(ChestOrigin.VictorySlot0, Hear);
        ChestsManager.UnlockChest(ChestOrigin.VictorySlot0, answers.Add);
        ChestsManager.FinishUnlockingChest(ChestOrigin.VictorySlot0, price, Hear);
        StoreManager.PurchaseStoreBundle(StoreBundles.StoreGlimletSlot1Orange, Hear);
        FreeGiftManager.CollectGift(FreeGiftType.DailyFreeGift, Hear);
        GlimletManager.Instance!.UpgradeGlimlet(Glimlet.ProjectileRocket, price, answers.Add);
        CharactersManager.Instance!.UpgradeCharacterRank(Characters.Zephro, Hear);
        CharactersManager.Instance.UpgradeCharacterCard(Characters.Zephro, price, GachaCardType.CharacterSpeed, answers.Add);
        QuestsManager.CollectQuest(QuestSlot.Slot1, Hear);
        QuestsManager.DismissQuest(QuestSlot.Slot1, answers.Add);
        PlayerProfileManager.SetSelectedProfileItems(OnlineGame.Player.ProfileLoadout, answers.Add);
        var live = new CommunityEventInstance("one", EventDefinition.GetAll()[0]);
        live.EnrolInEvent(price, answers.Add);
        live.ClaimReward(Hear);
        live.GetMetadata(answers.Add);
        Assert.True(game.RunUntil(() => !RESTQueue.CallInProgress));
        Assert.Equal(Enumerable.Repeat(false, 14), answers);
        Assert.False(live.IsDoingWork);
        Assert.False(CharactersManager.Instance.CharacterUpgradeInProgress || GlimletManager.Instance.GlimletUpgradeInProgress || ChestsManager.IsUnlockChestInTheRestQueue());
    }
}
