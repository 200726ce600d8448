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

    private static bool HasWreath => Scenes.FindComponent<ViewTierDefinitionBanner>()!.GetComponentInChildren<Image>() is { IsActiveAndEnabled: true };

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
        OpenPage();
        Assert.Equal(trophies > 7500, Scenes.FindComponent<ViewTiersAndSeasonHeader>()!.Prestige.Value.StartsWith($"Prestige won: {trophies - 7500}", StringComparison.Ordinal));
    }

    [Fact]
    public void The_ladder_leads_from_the_league_that_was_left_to_the_new_one_and_greets_once()
    {
        Give(320, 0);
        Settle();
        Assert.Equal(["tier_unlocked", "season_started"], m_told);
        OpenPage();
        Assert.True(m_game.RunUntil(() => OverlaySystem.Instance.IsOpen(OverlayPageIdentifier.season_entered)));
        Assert.Equal((Tiers.Tier3, 10), (Chosen.Definition!.Tier, Scenes.FindComponent<CardShelf>()!.Cards.Count));
        Assert.True(Chosen.IsCurrent);
        Assert.Equal([.. new bool[3], .. Enumerable.Repeat(true, 7)], Scenes.FindComponent<CardShelf>()!.Cards.Select(static card => card.GetComponentInChildren<GreyscaleAndBrightnessModifier>(includeInactive: true)!.GreyscaleFactor > 0));
        m_game.Frames(40);
        m_game.Press(KeyCode.Return, times: 2);
        m_game.Frames(60);
        m_game.Press(KeyCode.Escape);
        Assert.True(m_game.RunUntil(() => IsHome));
        OpenPage();
        m_game.Frames(200);
        Assert.Equal((false, 10), (OverlaySystem.Instance.IsOpen(OverlayPageIdentifier.season_entered), Scenes.FindComponent<CardShelf>()!.Cards.Count));
    }

    [Theory]
    [InlineData(KeyCode.None, "Tier1 locked, Tier1 passed, Tier2 locked, Tier2 current")]
    [InlineData(KeyCode.Return, "Tier1 locked, Tier2 current")]
    public void A_rise_takes_three_steps_which_a_press_ends(KeyCode press, string steps)
    {
        Give(160, 0);
        Settle();
        m_told.Clear();
        OpenPage();
        var seen = new List<string>();
        for (int frame = 0; frame < 180; frame++)
        {
            seen.Add($"{Chosen.Definition!.Tier} {(Chosen.IsPassed ? "passed" : Chosen.IsLocked ? "locked" : "current")}");
            if (frame == 22 && press != KeyCode.None)
            {
                m_game.Press(press);
            }
            m_game.Frames(1);
        }
        Assert.Equal(steps, string.Join(", ", seen.Distinct()));
        Assert.Empty(m_told);
    }

    [Fact]
    public void A_pip_brings_its_league_to_the_middle()
    {
        Settle();
        OpenPage();
        m_game.Frames(30);
        var pip = (RectTransform)Scenes.FindComponent<HorizontalNavBar>()!.Transform.Children[6];
        DeviceInput.MouseButton(1, true, pip.ScreenRect.Centre);
        m_game.Frames(2);
        DeviceInput.MouseButton(1, false, pip.ScreenRect.Centre);
        m_game.Frames(30);
        Assert.Equal((Tiers.Tier7, true), (Chosen.Definition!.Tier, DialogSystem.Instance.Empty));
    }

    [Theory]
    [InlineData(60, false)]
    [InlineData(320, true)]
    public void The_wreath_is_for_those_who_take_part(int trophies, bool hasWreath)
    {
        Give(trophies, 0);
        Settle();
        Assert.Equal(hasWreath, HasWreath);
    }

    [Fact]
    public void The_wreath_waits_until_the_player_has_read_of_the_season()
    {
        Give(320, 0);
        Assert.True(m_game.RunUntil(() =>
        {
            m_game.Frames(20);
            bool isTold = DialogSystem.Instance is { IsOpen: true, CurrentPage.SceneName: "s_dialog_season_started" };
            if (!isTold)
            {
                m_game.Press(KeyCode.Return);
            }
            return isTold;
        }));
        int coins = OnlineGame.Player.GetResourceAmount(Resource.SoftCurrencyA);
        m_game.Change(state => state.Resource(Resource.SoftCurrencyA).Amount = coins + 1);
        Assert.True(m_game.RunUntil(() => OnlineGame.Player.GetResourceAmount(Resource.SoftCurrencyA) > coins));
        Assert.False(HasWreath);
        Settle();
        Assert.True(HasWreath);
    }

    /// <summary>The two highest leagues have the same box.</summary>
    [Theory]
    [InlineData(3500, true)]
    [InlineData(5200, false)]
    public void The_box_that_is_safe_comes_behind_a_wipe_and_promises_a_better_one_only_if_there_is_any(int trophies, bool promises)
    {
        Give(trophies, 30);
        Settle();
        OpenPage();
        Assert.True(m_game.RunUntil(() => OverlaySystem.Instance.IsOpen(OverlayPageIdentifier.season_reward)));
        Assert.True(FullScreenTransitionManager.Instance!.IsTransitionActive(FullScreenTransitionType.Continuous));
        m_game.Frames(60);
        Assert.Equal(promises, Scenes.FindComponent<SeasonRewardDropOverlay>()!.Outlook.Value.Contains("higher league", StringComparison.Ordinal));
        m_game.Press(KeyCode.Return, times: 2);
        m_game.Frames(60);
        Assert.Equal((false, true), (OverlaySystem.Instance.IsOpen(OverlayPageIdentifier.season_reward), MenuSystem.Instance.CurrentPage!.IsUsable));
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
