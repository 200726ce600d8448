using Corvane.Meta.Platform;
using Corvane.Meta.Progress;
using Corvane.Screens.News;
using Corvane.Ui.Framework;
using Quillon;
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
    public void It_tells_what_has_happened_leads_there_and_keeps_it()
    {
        int season = SeasonManager.CurrentSeason.SeasonNumber;
        m_game.Change(state => state.ClientNotifications =
        [
            Notice(ClientNotificationCategory.SeasonRewardEarned, season), Notice(ClientNotificationCategory.NewGlimlets, (int)Glimlet.ProjectileBomb), Notice(ClientNotificationCategory.NewGlimlets, (int)Glimlet.ShieldGhost),
        ]);
        Assert.Equal(2, News.Entries.Count(NewsHistory.IsUnread));
        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.news);
        Assert.True(m_game.RunUntil(() => MenuSystem.Instance is { IsTransitioning: false, CurrentPage.SceneName: "s_menu_news" }));
        List<ViewNewsEntry> rows = [];
        Scenes.FindComponents(includeInactive: false, rows);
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
}
