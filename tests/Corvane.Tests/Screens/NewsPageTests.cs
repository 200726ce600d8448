using Corvane.Data.LiveEvents;
using Corvane.Meta.Economy;
using Corvane.Meta.Platform;
using Corvane.Meta.Progress;
using Corvane.Screens.News;
using Corvane.Ui.Framework;
using Quillon;
using Server.Accounts;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>The news page, with a server that has some.</summary>
public sealed class NewsPageTests : IDisposable
{
    private readonly OnlineGame m_game = OnlineGame.LogIn();

    private static NewsHistory News => ProcessManager.GetSystem<NewsHistory>()!;

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void It_tells_of_a_gift_a_finished_quest_and_an_event_until_the_player_has_been_there()
    {
        m_game.Change(static state => (state.Resource(Tarvo.Enums.Resources.Level).Amount, state.Quests![0]!.Status, state.Quests[0]!.Progress) = (8, QuestStatus.InProgress, 0));
        m_game.Change(static state => state.Quests![0]!.Status = QuestStatus.Complete);
        Assert.True(m_game.RunUntil(static () => News.Entries.Count(NewsHistory.IsUnread) == 3), string.Join('\n', News.Entries));
        Assert.Equal(
            [ClientNotificationCategory.DailyFreeGiftAvailable, ClientNotificationCategory.EventStarted, ClientNotificationCategory.QuestCompleted],
            News.Entries.Select(one => one.Category).OrderBy(one => one.ToString(), StringComparer.Ordinal));
        Meta.LiveEvents.EventManager.Instance!.ClearEventNotifications();
        m_game.Change(static state => state.Quests![0]!.Status = QuestStatus.Unlocking);
        Assert.DoesNotContain(News.Entries, static one => NewsHistory.IsUnread(one) && one.Category is ClientNotificationCategory.EventStarted or ClientNotificationCategory.QuestCompleted);
    }

    [Fact]
    public void A_gift_stands_there_until_it_is_taken_and_the_next_one_but_once()
    {
        Assert.True(m_game.RunUntil(static () => News.Entries.Count == 1));
        News.MarkAllRead();
        m_game.Restart();
        Assert.True(m_game.Connect());
        ViewNewsEntry row = Assert.Single(OpenPage());
        Assert.Equal("Your gift is here", row.Title.Value);

        FreeGiftManager.CollectGift(FreeGiftType.DailyFreeGift, callback: null);
        Assert.True(m_game.RunUntil(() => !row.SceneObject.ActiveInHierarchy));
        Assert.Empty(News.Entries);
        m_game.Server.Clock.Advance(TimeSpan.FromDays(1));
        Backend.ServerTime.RefreshServerTime();
        Assert.True(m_game.RunUntil(static () => News.Entries.Any(NewsHistory.IsUnread)));
        Assert.Single(News.Entries);
    }

    [Fact]
    public void An_event_keeps_a_sign_though_its_own_comes_and_goes_with_it()
    {
        foreach (EventDefinition one in EventDefinition.GetAll())
        {
            NewsHistory.Tell(ClientNotificationCategory.EventStarted, (int)one.EventType);
        }
        Assert.All(OpenPage(), static row => Assert.NotNull(row.Picture.Value));
    }

    [Fact]
    public void It_tells_what_has_happened_leads_there_and_keeps_it()
    {
        int season = SeasonManager.CurrentSeason.SeasonNumber;
        Assert.True(m_game.RunUntil(static () => News.Entries.Count == 1));      // the gift of the day
        m_game.Change(state => state.ClientNotifications =
        [
            Notice(ClientNotificationCategory.SeasonRewardEarned, season), Notice(ClientNotificationCategory.NewGlimlets, (int)Glimlet.ProjectileBomb), Notice(ClientNotificationCategory.NewGlimlets, (int)Glimlet.ShieldGhost),
        ]);
        Assert.Equal(2, News.Entries.Count(static one => NewsHistory.IsUnread(one) && one.Category != ClientNotificationCategory.DailyFreeGiftAvailable));
        List<ViewNewsEntry> rows = OpenPage();
        Assert.Equal(("2 new power-ups", true, true), (rows[0].Title.Value, rows[0].IsUnread.Value, rows[0].IsChosen.Value));
        Assert.Equal($"You have won the box of season {season}", rows[1].Title.Value);
        Scenes.FindComponent<NewsPage>()!.Action_ShowMe();
        Assert.True(m_game.RunUntil(() => MenuSystem.Instance is { IsTransitioning: false, CurrentPage.SceneName: "s_menu_garage_page" }));
        Assert.DoesNotContain(News.Entries, NewsHistory.IsUnread);

        int known = News.Entries.Count;
        m_game.Restart();
        Assert.Equal((known, ClientNotificationCategory.NewGlimlets), (News.Entries.Count, News.Entries[0].Category));

        static PlayerClientNotification Notice(ClientNotificationCategory category, int payload) => new() { ClientNotificationCategory = category, Payload = payload };
    }
    private List<ViewNewsEntry> OpenPage()
    {
        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.news);
        Assert.True(m_game.RunUntil(() => MenuSystem.Instance is { IsTransitioning: false, CurrentPage.SceneName: "s_menu_news" }));
        List<ViewNewsEntry> rows = [];
        Scenes.FindComponents(includeInactive: false, rows);
        return rows;
    }
}
