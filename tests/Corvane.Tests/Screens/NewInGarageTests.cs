using Corvane.Backend;
using Corvane.Meta.Platform;
using Corvane.Screens.Garage;
using Corvane.Screens.Home;
using Corvane.Ui.Feedback;
using Corvane.Ui.Framework;
using Quillon;
using Server.Rules;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>What the home page and the garage mark as new.</summary>
public sealed class NewInGarageTests : IDisposable
{
    private readonly OnlineGame m_game = OnlineGame.LogIn();

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void A_new_power_up_is_marked_until_the_player_has_been_where_it_is()
    {
        Assert.True(m_game.RunUntil(() => MenuSystem.Instance.CurrentPage is { CurrentState: GuiPage.State.Showing }));
        List<NotificationBadge> badges = [];
        MenuSystem.Instance.CurrentPage!.GetComponentsInChildren(includeInactive: true, badges);
        SceneObject garage = badges.Find(badge => badge is LocalNotificationBadge)!.SceneObject;
        bool IsMarked() => badges.Exists(badge => badge is not LocalNotificationBadge && badge.SceneObject == garage && badge.HasNotifications);
        Assert.False(IsMarked());

        m_game.Change(_ => new Call(m_game.Server, m_game.Server.Accounts.Find(AccountManager.AccountId)!).GiveCards(Glimlet.ProjectileBomb, 1));
        Assert.True(m_game.RunUntil(IsMarked));

        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.garage_page, new DynamicGaragePageLoadParameters { PageEntry = DynamicPageEntry.Glimlets });
        Assert.True(m_game.RunUntil(() => Scenes.FindComponent<GlimletsSubPage>() is not null && MenuSystem.Instance.CurrentPage is { CurrentState: GuiPage.State.Showing }));
        m_game.Frames(30);
        MenuSystem.Instance.CurrentPage!.Close();
        Assert.True(m_game.RunUntil(() => !IsMarked()));
    }

    [Fact]
    public void A_driver_who_was_won_is_marked_at_home_on_the_tab_and_on_its_card_until_the_drivers_were_seen()
    {
        Assert.True(m_game.RunUntil(() => IsShowing("s_menu_home_page")));
        Assert.DoesNotContain(Marks(), mark => mark.GetComponentInParent<PlaceButton>() != null);
        m_game.Change(_ => Belongings.GiveDriver(new Call(m_game.Server, m_game.Server.Accounts.Find(AccountManager.AccountId)!), Characters.Borlan));
        ProcessManager.GetSystem<NewsHistory>()!.MarkAllRead();
        Assert.Single(Marks(), mark => mark.GetComponentInParent<PlaceButton>() != null);

        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.garage_page);
        Assert.True(m_game.RunUntil(() => IsShowing("s_menu_garage_page")));
        Assert.Equal([null, Characters.Borlan], Marks().Select(mark => mark.GetComponentInParent<ViewCharacterState>()?.Character));

        DynamicPageLoad garage = Scenes.FindComponent<DynamicPageLoad>()!;
        garage.Action_ChangePart(DynamicPageEntry.Glimlets);
        garage.Action_ChangePart(DynamicPageEntry.Garage);
        Assert.Empty(Marks());
        Assert.True(m_game.RunUntil(() => OnlineGame.Player.ClientNotifications.All(one => one.NotificationCategory != ClientNotificationCategory.NewDrivers)));

        static bool IsShowing(string scene) => MenuSystem.Instance.CurrentPage is { CurrentState: GuiPage.State.Showing } page && page.SceneName == scene;

        static IEnumerable<Text> Marks()
        {
            List<Text> texts = [];
            MenuSystem.Instance.CurrentPage!.GetComponentsInChildren(includeInactive: false, texts);
            return texts.Where(text => text.Content == "New");
        }
    }
}
