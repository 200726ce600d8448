using Corvane.Backend.Player;
using Corvane.Backend.Requests;
using Corvane.Data;
using Corvane.Data.LiveEvents;
using Corvane.Meta.Economy;
using Corvane.Meta.LiveEvents;
using Corvane.Meta.Progress;
using Corvane.Meta.Roster;
using Server.Accounts;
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
        var live = new CommunityEventInstance("one", EventDefinition.GetAll()[0]);
        live.EnrolInEvent(price, answers.Add);
        live.ClaimReward(Hear);
        live.GetMetadata(answers.Add);
        Assert.True(game.RunUntil(() => !RESTQueue.CallInProgress));
        Assert.Equal(Enumerable.Repeat(false, 13), answers);
        Assert.False(live.IsDoingWork);
        Assert.False(CharactersManager.Instance.CharacterUpgradeInProgress || GlimletManager.Instance.GlimletUpgradeInProgress || ChestsManager.IsUnlockChestInTheRestQueue());
    }

    [Fact]
    public void Without_a_server_nobody_asks_for_what_would_be_due()
    {
        using OnlineGame game = OnlineGame.Start();
        StateServerApi.PlayerState state = OnlineGame.Player.ToRecord();
        (state.Quest(QuestSlot.Slot1).Status, state.Quest(QuestSlot.Slot1).UnlockTime) = (QuestStatus.Unlocking, 1);
        (state.Chest(ChestOrigin.VictorySlot1).Status, state.Chest(ChestOrigin.VictorySlot1).ChestType, state.Chest(ChestOrigin.VictorySlot1).UnlockTime) = (ChestStatus.Unlocking, ChestType.ZKRTuneUpSTier01, 1);
        OnlineGame.Player.PopulateFromAPI(state);
        DataManager.UpdateSeasonSchedules(new ClientDataApi.SeasonSchedules { Schedules = [new ClientDataApi.SeasonSchedule { Season = 1, End = 1 }] }.encode());
        int questions = 0;
        RESTDispatch.OnAnswered += Count;
        try
        {
            game.Frames(60 * 600);
        }
        finally
        {
            RESTDispatch.OnAnswered -= Count;
        }
        Assert.Equal((0, false), (questions, RESTQueue.CallInProgress));

        void Count() => questions++;
    }
}
