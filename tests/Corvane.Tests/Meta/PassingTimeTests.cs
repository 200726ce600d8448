using Corvane.Backend;
using Corvane.Backend.Player;
using Corvane.Meta.Economy;
using Corvane.Meta.Platform;
using Corvane.Meta.Progress;
using Corvane.Platform;
using Corvane.Ui.Feedback;
using Quillon;
using Server.Accounts;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>What comes about while nobody looks: it has happened when the player is back, and once.</summary>
public sealed class PassingTimeTests : IDisposable
{
    private readonly OnlineGame m_game = OnlineGame.LogIn();
    private int m_giftsTold;
    private int m_questsTold;

    public void Dispose()
    {
        QXEventDispatch.UnregisterAllInterests(this);
        m_game.Dispose();
    }

    [Theory]
    [InlineData("closed")]
    [InlineData("minimised")]
    [InlineData("clock set forward")]
    public void What_was_due_has_happened_once(string away)
    {
        m_game.Change(state =>
        {
            Chest chest = state.Chest(ChestOrigin.VictorySlot1);
            (chest.Status, chest.ChestType, chest.ChestCategory, chest.UnlockTime) = (ChestStatus.Unlocking, ChestType.ZKRTuneUpSTier01, ChestCategory.Emerald, m_game.Server.Clock.Now + 600_000);
            (state.Quest(QuestSlot.Slot1).Status, state.Quest(QuestSlot.Slot1).UnlockTime) = (QuestStatus.Unlocking, m_game.Server.Clock.Now + 3_600_000);
        });
        var taken = new List<ContentReceived?>();
        FreeGiftManager.CollectGift(FreeGiftType.DailyFreeGift, taken.Add);
        Assert.True(m_game.RunUntil(() => taken.Count == 1));
        Assert.Equal(ChestStatus.Unlocking, ChestsManager.GetChest(ChestOrigin.VictorySlot1)!.PredictedStatus);

        if (away == "minimised")
        {
            m_game.Minimise(true);
            Assert.Superset(new HashSet<Notification> { Notification.DailyFreeGiftAvailable, Notification.GiveawayRewardReady, Notification.QuestNotification, Notification.PlayReminder }, NotificationManager.Instance!.Scheduled.Select(one => one.Notification).ToHashSet());
        }
        m_giftsTold = 0;
        QXEventDispatch.RegisterInterest("OnQueueFeedbackMessage", this);
        m_game.Server.Clock.Advance(TimeSpan.FromHours(25));
        if (away == "closed")
        {
            m_game.Restart();
            QXEventDispatch.RegisterInterest("OnQueueFeedbackMessage", this);
            Assert.True(m_game.Connect());
        }
        else if (away == "minimised")
        {
            m_game.Minimise(false);
            Assert.Empty(NotificationManager.Instance!.Scheduled);
        }
        else
        {
            ServerTime.RefreshServerTime();
        }

        Assert.True(m_game.RunUntil(() => ChestsManager.GetChest(ChestOrigin.VictorySlot1)?.PredictedStatus == ChestStatus.Unlocked));
        Assert.True(m_game.RunUntil(() => QuestsManager.GetQuest(QuestSlot.Slot1)?.Status == QuestStatus.InProgress));
        Quests quest = QuestsManager.GetQuest(QuestSlot.Slot1)!.Quest;
        Assert.True(FreeGiftManager.IsFreeGiftCollectable(FreeGiftType.DailyFreeGift));
        m_game.Frames(300);
        Assert.Equal(quest, QuestsManager.GetQuest(QuestSlot.Slot1)!.Quest);
        Assert.Equal(1, m_giftsTold);
    }

    [Fact]
    public void Whoever_sets_the_clock_of_the_device_gains_nothing()
    {
        m_game.Change(state => (state.Chest(ChestOrigin.VictorySlot1).Status, state.Chest(ChestOrigin.VictorySlot1).ChestType, state.Chest(ChestOrigin.VictorySlot1).UnlockTime) =
            (ChestStatus.Unlocking, ChestType.ZKRTuneUpSTier01, m_game.Server.Clock.Now + 600_000));
        var clock = new SetClock();
        ServerTime.Device = clock;
        try
        {
            m_game.Frames(2);
            DateTime before = ServerTime.CurrentTime;
            clock.Ahead = TimeSpan.FromHours(3);
            for (int frame = 0; frame < 300; frame++)
            {
                m_game.Frames(1);
                Assert.InRange(ServerTime.CurrentTime, before.AddSeconds(-1), before.AddMinutes(1));
                Assert.Equal(ChestStatus.Unlocking, ChestsManager.GetChest(ChestOrigin.VictorySlot1)!.PredictedStatus);
            }
        }
        finally
        {
            ServerTime.Device = TimeProvider.System;
        }
    }

    [Fact]
    public void New_quests_that_come_together_are_told_of_once()
    {
        m_game.Change(static state => state.Resource(Tarvo.Enums.Resources.Level).Amount = 2);
        Assert.True(m_game.RunUntil(static () => QuestsManager.QuestsAreActive));
        m_game.Change(state => Array.ForEach(state.Quests!, quest => (quest!.Status, quest.UnlockTime) = (QuestStatus.Unlocking, m_game.Server.Clock.Now + 3_600_000)));
        QXEventDispatch.RegisterInterest("OnQueueFeedbackMessage", this);
        m_game.Server.Clock.Advance(TimeSpan.FromHours(2));
        ServerTime.RefreshServerTime();
        Assert.True(m_game.RunUntil(static () => QuestsManager.GetNumActiveQuests() == QuestsManager.AllQuestSlots.Count));
        Assert.Equal(1, m_questsTold);
    }

    private void Event_OnQueueFeedbackMessage(FeedbackMessage message)
    {
        m_giftsTold += message.MessageType == FeedbackMessageTypes.DailyFreeGiftRefreshed ? 1 : 0;
        m_questsTold += message.MessageType == FeedbackMessageTypes.QuestRefreshed ? 1 : 0;
    }

    [Fact]
    public void The_desktop_is_given_what_comes_about_while_the_game_is_away_and_forgets_it_when_it_is_back()
    {
        m_game.Change(state => (state.Quest(QuestSlot.Slot1).Status, state.Quest(QuestSlot.Slot1).UnlockTime) = (QuestStatus.Unlocking, m_game.Server.Clock.Now + 3_600_000));
        var desktop = new Desktop();
        NotificationManager.Desktop = desktop;
        try
        {
            m_game.Minimise(true);
            Check();
            m_game.Minimise(false);
            Assert.Empty(desktop.Notices);
            m_game.Restart(Check);
            Assert.Empty(desktop.Notices);
        }
        finally
        {
            NotificationManager.Desktop = null;
        }

        void Check() => Assert.InRange(Assert.Single(desktop.Notices, one => one.Text == "A new quest is ready").Time, DateTime.UtcNow.AddMinutes(55), DateTime.UtcNow.AddMinutes(61));
    }

    private sealed class Desktop : INotificationsNativeBridge
    {
        public IReadOnlyList<PlannedNotice> Notices { get; private set; } = [];

        public bool IsPermissionGranted => true;

        public void Plan(IReadOnlyList<PlannedNotice> notices) => Notices = notices;
    }

    [Fact]
    public void Each_switch_for_news_governs_some() => Assert.All(m_game.Server.Game.Definitions.NotificationCategories!, kind =>
        Assert.Contains(m_game.Server.Game.Definitions.Notifications!, news => news!.Enabled && news.Category == kind!.NotificationCategory));

    [Theory]
    [InlineData(NotificationCategory.Misc, Notification.PlayReminder, Notification.GiveawayRewardReady)]
    [InlineData(NotificationCategory.Chest, Notification.GiveawayRewardReady, Notification.PlayReminder)]
    public void News_that_the_player_does_not_want_are_not_scheduled_and_the_server_remembers_it(NotificationCategory kind, Notification unwanted, Notification other)
    {
        NotificationManager.Instance!.SetCategoryEnabled(kind, false);
        NotificationManager.Instance.CommitNotificationSettings();
        Assert.True(m_game.RunUntil(() => m_game.Server.Accounts.All.Single().NotificationSettings.Count == 1));
        m_game.Restart();
        Assert.True(m_game.Connect());
        m_game.Minimise(true);
        Assert.DoesNotContain(NotificationManager.Instance!.Scheduled, one => one.Notification == unwanted);
        Assert.Contains(NotificationManager.Instance.Scheduled, one => one.Notification == other);
        m_game.Minimise(false);
    }
}
