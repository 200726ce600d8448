using Corvane.Backend;
using Corvane.Localisation;
using Corvane.Meta.Economy;
using Corvane.Platform;
using Corvane.Screens.App;
using Corvane.Screens.Chests;
using Corvane.Screens.Flow;
using Corvane.Ui.Framework;
using Quillon;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>Whatever fails on the player's way, it leads on.</summary>
public sealed class StandstillTests : IDisposable
{
    /// <summary>Stands for what a newer server knows and this game does not.</summary>
    private const int Unknown = 9999;

    private static readonly ChestCardTypes s_coins = Card(GachaCardType.SoftCurrencyA, (int)Tarvo.Enums.Resources.SoftCurrencyA);

    private readonly OnlineGame m_game = OnlineGame.LogIn();

    private static bool IsHome => MenuSystem.Instance.CurrentPage is { SceneName: "s_menu_home_page", CurrentState: GuiPage.State.Showing };

    public void Dispose() => m_game.Dispose();

    /// <summary>What the game does know is shown all the same.</summary>
    [Theory]
    [InlineData(GachaCardType.Glimlet)]
    [InlineData(GachaCardType.CharacterSpeed)]
    [InlineData(GachaCardType.CarPart)]
    [InlineData(GachaCardType.ProfileFrame)]
    public void A_box_with_something_unknown_can_be_opened(GachaCardType kind)
    {
        Assert.True(m_game.RunUntil(() => IsHome && DialogSystem.Instance.Empty));
        Open(Card(kind, Unknown), s_coins);
        Assert.True(m_game.RunUntil(() =>
        {
            m_game.Press(KeyCode.Escape);
            return Scenes.FindComponent<OpenContainerSubPage>()?.TapLabel.Value == StringTable.GetString("BUTTON_COLLECT");
        }), string.Join('\n', m_game.Written));
        LeaveBox();
    }

    /// <summary>It is shown once, as soon as it has come.</summary>
    [Fact]
    public void Nobody_waits_for_ever_for_a_box_whose_answer_comes_late()
    {
        Assert.True(m_game.RunUntil(() => IsHome && DialogSystem.Instance.Empty));
        Action<ContentReceived?> answer = null!;
        int opened = m_game.Seen.Count;
        BundleOpeningPage.Show(callback => answer = callback);
        Assert.True(m_game.RunUntil(() => m_game.Seen.Count > opened + 1 && IsHome));
        m_game.Frames(60);
        Assert.True(IsHome);
        answer(new ContentReceived(new LastChest { Cards = [s_coins] }));
        QXEventDispatch.GenerateEvent("PlayerStateIngestUpdateComplete");   // as comes with each answer
        Assert.True(m_game.RunUntil(() => Scenes.FindComponent<OpenContainerSubPage>() is { IsOpening.Value: true }));
        LeaveBox();
        m_game.Frames(120);
        Assert.True(IsHome);
    }

    [Fact]
    public void A_box_whose_answer_comes_late_is_shown_at_home_whatever_was_unpacked_before()
    {
        Assert.True(m_game.RunUntil(() => IsHome && DialogSystem.Instance.Empty));
        Action<ContentReceived?> answer = null!;
        int opened = m_game.Seen.Count;
        BundleOpeningPage.Show(callback => answer = callback);
        Assert.True(m_game.RunUntil(() => m_game.Seen.Count > opened + 1 && IsHome));
        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.store_page);
        m_game.Frames(60);
        answer(new ContentReceived(new LastChest { Cards = [s_coins] }));
        Open(s_coins);
        Assert.True(m_game.RunUntil(() => Scenes.FindComponent<OpenContainerSubPage>() is { IsOpening.Value: true }));
        LeaveBox();
        Assert.True(m_game.RunUntil(() => Scenes.FindComponent<OpenContainerSubPage>() is { IsOpening.Value: true }));
        LeaveBox();
        m_game.Frames(120);
        Assert.True(IsHome);
    }

    [Theory]
    [InlineData("Game Definitions/game_definitions.bytes")]
    [InlineData("Language Strings/EnglishUS.bytes")]
    [InlineData("legal/version.json")]
    public void Who_has_a_server_reads_which_file_is_damaged_as_well(string file)
    {
        using var damaged = new DamagedContent(file);
        AppFlow.Instance!.ReloadApp();
        Assert.True(m_game.RunUntil(() => AppFlow.Instance!.Failure is DamagedContentException), string.Join('\n', m_game.Written));
        Assert.True(AppFlow.Instance!.EndsUntold);
    }

    [Fact]
    public void What_fails_on_the_way_in_is_no_damage_and_the_next_attempt_leads_home()
    {
        AppFlow flow = AppFlow.Instance!;
        bool hasFailed = false;
        flow.OnPhaseChanged += phase =>
        {
            if (phase == AppFlow.AppFlowPhase.AppReady && !hasFailed)
            {
                hasFailed = true;
                AccountManager.Instance!.OnLoggedIn += static () => throw new InvalidOperationException("planted");
            }
        };
        flow.ReloadApp();
        Assert.True(m_game.RunUntil(() => OverlaySystem.Instance.Interruption != null), string.Join('\n', m_game.Written));
        Assert.Equal(("planted", false), (flow.Failure?.Message, flow.EndsUntold));
        m_game.Frames(40);
        m_game.Press(KeyCode.Return);
        Assert.True(m_game.RunUntil(() => IsHome), string.Join('\n', m_game.Written));
    }

    [Fact]
    public void Who_has_nothing_left_to_press_is_told_that_something_went_wrong()
    {
        m_game.Frames(60 * 130);
        Assert.Null(OverlaySystem.Instance.Interruption);                   // whoever only reads is left alone
        MenuSystem.Instance.CloseAllPages(UISystemClosureReason.AppRestartClose);
        Assert.True(m_game.RunUntil(() => OverlaySystem.Instance.Interruption != null));
        Assert.False(AppFlow.Instance!.EndsUntold);
    }

    [Fact]
    public void Who_cannot_drive_the_first_race_comes_home_without_it()
    {
        using var damaged = new DamagedContent("tracks/firstlap.xml");
        m_game.Restart();
        AppFlow.Instance!.SkipsFirstRun = false;
        AppFlow.Instance.ReloadApp();
        Assert.True(m_game.RunUntil(() =>
        {
            Scenes.FindComponent<FirstBootDialog>()?.Action_CompleteDialog();
            return IsHome && !DialogSystem.Instance.Empty;
        }), string.Join('\n', m_game.Written));
    }

    private static ChestCardTypes Card(GachaCardType kind, int item) => new() { Type = kind, Value = [new ChestCards { Type = item, Value = 10 }] };

    private static void Open(params ChestCardTypes[] cards) => BundleOpeningPage.Show(show => show(new ContentReceived(new LastChest { Cards = cards })));

    private void LeaveBox() => Assert.True(m_game.RunUntil(() =>
    {
        if (!IsHome)
        {
            m_game.Press(KeyCode.Escape);                                   // at home it would ask whether to quit
        }
        return IsHome;
    }), string.Join('\n', m_game.Written));
}
