using Corvane.Backend;
using Corvane.Screens.Garage;
using Corvane.Ui.Feedback;
using Corvane.Ui.Framework;
using Server.Rules;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>What the home page marks as new.</summary>
public sealed class NewPowerUpTests : IDisposable
{
    private readonly OnlineGame m_game = OnlineGame.LogIn();

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void A_new_power_up_is_marked_until_the_player_has_been_where_it_is()
    {
        Assert.True(m_game.RunUntil(() => MenuSystem.Instance.CurrentPage is { CurrentState: GuiPage.State.Showing }));
        List<NotificationBadge> badges = [];
        MenuSystem.Instance.CurrentPage!.GetComponentsInChildren(includeInactive: true, badges);
        SceneObject garage = badges.Find(badge => badge is UpgradeNotificationBadge)!.SceneObject;
        bool IsMarked() => badges.Exists(badge => badge is not UpgradeNotificationBadge && badge.SceneObject == garage && badge.HasNotifications);
        Assert.False(IsMarked());

        m_game.Change(_ => new Call(m_game.Server, m_game.Server.Accounts.Find(AccountManager.AccountId)!).GiveCards(Glimlet.ProjectileBomb, 1));
        Assert.True(m_game.RunUntil(IsMarked));

        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.garage_page, new DynamicGaragePageLoadParameters { PageEntry = DynamicPageEntry.Glimlets });
        Assert.True(m_game.RunUntil(() => Scenes.FindComponent<GlimletsSubPage>() is not null && MenuSystem.Instance.CurrentPage is { CurrentState: GuiPage.State.Showing }));
        m_game.Frames(30);
        MenuSystem.Instance.CurrentPage!.Close();
        Assert.True(m_game.RunUntil(() => !IsMarked()));
    }
}
