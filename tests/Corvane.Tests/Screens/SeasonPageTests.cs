using Corvane.Backend;
using Corvane.Meta.Economy;
using Corvane.Meta.Progress;
using Corvane.Screens.Lobby;
using Corvane.Screens.Seasons;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Server.Accounts;
using Server.Rules;
using Tarvo.Enums;
using Resource = Tarvo.Enums.Resources;

namespace Corvane.Tests;

/// <summary>Leagues and seasons as the player sees them, with the real server.</summary>
public sealed class SeasonPageTests : IDisposable
{
    private readonly OnlineGame m_game = OnlineGame.LogIn();
    private readonly List<string> m_told = [];

    public SeasonPageTests()
    {
        DialogSystem.Instance.OnGUIPageOpening += page => m_told.Add(page.SceneName["s_dialog_".Length..]);
        m_game.Server.Calendar = m_game.Server.Calendar with { Runs = [] };
    }

    private static bool IsHome => DialogSystem.Instance.Empty && MenuSystem.Instance.CurrentPage is { SceneName: "s_menu_home_page", CurrentState: GuiPage.State.Showing };

    public void Dispose() => m_game.Dispose();

    [Theory]
    [InlineData(30, 1, 8240, "season_results season_started", true)]
    [InlineData(12, 1, 8240, "season_results season_started", false)]
    [InlineData(30, 3, 1318, "season_results season_started", true)]
    [InlineData(0, 1, 1318, "season_started", false)]
    [InlineData(0, 1, 40, "", false)]
    public void A_season_that_has_ended_is_told_once_with_all_that_it_brings(int races, int seasonsLater, int trophies, string told, bool hasBox)
    {
        Give(trophies, races);
        Settle();
        m_told.Clear();
        int prisms = OnlineGame.Player.GetResourceAmount(Resource.HardCurrencyA);
        int season = SeasonManager.CurrentSeason.SeasonNumber;
        m_game.Server.Clock.Advance(SeasonManager.CurrentSeason.TimeRemainingToEnd + TimeSpan.FromDays((28 * (seasonsLater - 1)) + 1));
        ServerTime.RefreshServerTime();
        Assert.True(m_game.RunUntil(() => SeasonManager.CurrentSeason.SeasonNumber == season + seasonsLater));
        Settle();
        Assert.Equal(told, string.Join(' ', m_told));
        Assert.Equal(hasBox, OnlineGame.Player.GetResourceAmount(Resource.HardCurrencyA) > prisms);
        Assert.Null(ChestsManager.GetChest(ChestOrigin.Season));
        Assert.Equal((Math.Min(trophies, 7500), Math.Max(0, trophies - 7500)), (OnlineGame.Player.GetResourceAmount(Resource.Trophies), OnlineGame.Player.GetResourceAmount(Resource.Prestige)));
    }

    [Fact]
    public void The_ladder_leads_from_the_league_that_was_left_to_the_new_one_and_greets_once()
    {
        Give(320, 0);
        Settle();
        Assert.Equal(["tier_unlocked", "season_started"], m_told);
        OpenPage();
        Assert.True(m_game.RunUntil(() => OverlaySystem.Instance.IsOpen(OverlayPageIdentifier.season_entered)));
        Assert.Equal((Tiers.Tier3, 11), (Chosen.Definition!.Tier, Scenes.FindComponent<CardShelf>()!.Cards.Count));
        Assert.True(Chosen.IsCurrent);
        m_game.Frames(40);
        m_game.Press(KeyCode.Return, times: 2);
        m_game.Frames(60);
        m_game.Press(KeyCode.Escape);
        Assert.True(m_game.RunUntil(() => IsHome));
        OpenPage();
        m_game.Frames(200);
        Assert.Equal((false, 11), (OverlaySystem.Instance.IsOpen(OverlayPageIdentifier.season_entered), Scenes.FindComponent<CardShelf>()!.Cards.Count));
    }

    [Fact]
    public void On_its_last_day_a_season_does_not_greet_anybody_any_more()
    {
        Settle();
        m_game.Server.Clock.Advance(SeasonManager.CurrentSeason.TimeRemainingToEnd - TimeSpan.FromHours(2));
        ServerTime.RefreshServerTime();
        m_told.Clear();
        Give(320, 0);
        Settle();
        Assert.Equal((true, false), (m_told.Contains("tier_unlocked"), m_told.Contains("season_started")));
    }

    [Fact]
    public void News_do_not_come_between_the_player_and_a_race()
    {
        Settle();
        OverlaySystem.Instance.ShowPage(OverlayPageIdentifier.player_profile);
        Give(320, 0);
        Assert.Empty(m_told);
        OverlaySystem.Instance.HidePage(OverlayPageIdentifier.player_profile);
        LeagueRace.Begin();
        Assert.True(m_game.RunUntil(() => OverlaySystem.Instance.IsOpen(OverlayPageIdentifier.matchmaking)));
        Assert.Empty(m_told);
    }

    private static ViewTier Chosen => Scenes.FindComponent<CardShelf>()!.Chosen!.GetComponent<ViewTier>()!;

    private void OpenPage()
    {
        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.tiers_page);
        Assert.True(m_game.RunUntil(() => MenuSystem.Instance.CurrentPage is { SceneName: "s_menu_tiers_page", CurrentState: GuiPage.State.Showing }));
    }

    private void Give(int trophies, int races)
    {
        Assert.True(m_game.RunUntil(() => IsHome));
        m_game.Change(state => Give(state, trophies, races));
        Assert.True(m_game.RunUntil(() => OnlineGame.Player.GetResourceAmount(Resource.Trophies) == trophies));
    }

    private void Give(StateServerApi.PlayerState state, int trophies, int races)
    {
        var call = new Call(m_game.Server, m_game.Server.Accounts.Find(AccountManager.AccountId)!);
        state.Resource(Resource.Trophies).Amount = trophies;
        TrophyRules.Promote(call);
        for (int i = 0; i < races; i++)
        {
            SeasonRules.Count(call);
        }
    }

    /// <summary>Presses on until home has told everything.</summary>
    private void Settle()
    {
        int quiet = 0;
        Assert.True(m_game.RunUntil(() =>
        {
            m_game.Frames(20);
            quiet = IsHome ? quiet + 1 : 0;
            if (!DialogSystem.Instance.Empty || MenuSystem.Instance.CurrentPage is { SceneName: not "s_menu_home_page" })
            {
                m_game.Press(KeyCode.Return);
            }
            return quiet > 10;
        }), $"{string.Join(' ', m_told)} on {MenuSystem.Instance.CurrentPage?.SceneName} {MenuSystem.Instance.CurrentState} {DialogSystem.Instance.CurrentPage?.SceneName}:\n{string.Join('\n', m_game.Written.TakeLast(20))}");
    }
}
