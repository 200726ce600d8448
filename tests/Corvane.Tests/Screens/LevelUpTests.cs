using Corvane.Backend;
using Corvane.Backend.Player;
using Corvane.Backend.Requests;
using Corvane.Meta.Economy;
using Corvane.Screens.Flow;
using Corvane.Screens.Profile;
using Corvane.Ui.Framework;
using Server.Accounts;
using Server.Faults;
using Server.Rules;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>New levels as the player sees them at home, with the real server behind it.</summary>
public sealed class LevelUpTests : IDisposable
{
    private readonly OnlineGame m_game = OnlineGame.LogIn();

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void Each_new_level_is_celebrated_and_followed_by_its_box_however_impatient_the_player_is()
    {
        Assert.True(m_game.RunUntil(() => MenuSystem.Instance.CurrentPage is { CurrentState: GuiPage.State.Showing }));
        m_game.Frames(60);
        int first = PlayerDataManager.GetPlayerLevel();
        int needed = PlayerDataManager.GetRequiredXPToLevelUpFromLevel(first) + PlayerDataManager.GetRequiredXPToLevelUpFromLevel(first + 1);
        m_game.Change(_ => Levels.Gain(new Call(m_game.Server, m_game.Server.Accounts.Find(AccountManager.AccountId)!), needed));
        Assert.True(m_game.RunUntil(() => PlayerDataManager.GetPlayerLevel() > first));
        m_game.Press(KeyCode.Return);                                       // as after a race, before the first one is seen

        for (int gained = 1; gained <= 2; gained++)
        {
            Assert.True(m_game.RunUntil(() => DialogSystem.Instance.CurrentPage is { SceneName: "s_dialog_player_level_up" } && Scenes.FindComponent<LevelUpDialog>()!.Level == first + gained));
            m_game.Press(KeyCode.Escape, times: 3);
            Assert.True(m_game.RunUntil(() => m_game.Seen.Count(page => page == "s_menu_bundle_opening") == gained));
            Assert.True(m_game.RunUntil(() => !RESTQueue.CallInProgress));
            MenuSystem.Instance.CurrentPage!.Close();
            if (gained == 1)
            {
                Assert.True(m_game.RunUntil(() => MenuSystem.Instance.CurrentPage is { SceneName: "s_menu_home_page", CurrentState: GuiPage.State.Showing }));
                m_game.Press(KeyCode.Return);                               // goes on to the next level, not to a race
            }
        }
        Assert.DoesNotContain("s_overlay_matchmaking", m_game.Seen);
        Assert.Null(ChestsManager.GetChest(ChestOrigin.LevelUpReward));
    }

    /// <summary>Until then it is left alone: each way home would lead to the same failure, or to a page that waits for a server that is gone.</summary>
    [Fact]
    public void A_box_that_the_server_has_not_given_out_opens_when_the_game_has_begun_anew()
    {
        Assert.True(m_game.RunUntil(() => MenuSystem.Instance.CurrentPage is { CurrentState: GuiPage.State.Showing }));
        m_game.Server.Faults.Add("/ChestsOpenChest", Fault.Error(ErrorCodes.ServerBusy, Severity.Warn), times: 1);
        m_game.Change(_ => Levels.Gain(new Call(m_game.Server, m_game.Server.Accounts.Find(AccountManager.AccountId)!), PlayerDataManager.GetRequiredXPToLevelUpFromLevel(PlayerDataManager.GetPlayerLevel())));
        Assert.True(m_game.RunUntil(() => DialogSystem.Instance.CurrentPage is { SceneName: "s_dialog_player_level_up" }));
        m_game.Frames(40);
        bool isAsked = false;
        m_game.Server.Called += path => isAsked |= path == "/ChestsOpenChest";
        m_game.Press(KeyCode.Escape, times: 3);
        Assert.True(m_game.RunUntil(() => isAsked && !RESTQueue.CallInProgress));
        m_game.Frames(200);
        Assert.NotNull(ChestsManager.GetChest(ChestOrigin.LevelUpReward));

        m_game.Server.Faults.Add(Fault.Refused);
        AppFlow.Instance!.EnterErrorStateAndReload();
        Assert.True(m_game.RunUntil(() => AppFlow.Instance.IsGameReady && MenuSystem.Instance.CurrentPage is { CurrentState: GuiPage.State.Showing }));
        m_game.Frames(200);
        Assert.Equal("s_menu_home_page", MenuSystem.Instance.CurrentPage!.SceneName);

        m_game.Server.Faults.Clear();
        Assert.True(m_game.RunUntil(() => ChestsManager.GetChest(ChestOrigin.LevelUpReward) is null));
    }

    /// <summary>This device keeps the player as it was after the last race.</summary>
    [Fact]
    public void A_box_that_was_opened_before_the_game_was_killed_is_not_asked_for_again()
    {
        Assert.True(m_game.RunUntil(() => MenuSystem.Instance.CurrentPage is { CurrentState: GuiPage.State.Showing }));
        m_game.ChangeSilently(_ => Levels.Gain(new Call(m_game.Server, m_game.Server.Accounts.Find(AccountManager.AccountId)!), PlayerDataManager.GetRequiredXPToLevelUpFromLevel(PlayerDataManager.GetPlayerLevel())));
        PlayerStateManager.Instance!.DoGetNewUpdates();
        Assert.True(m_game.RunUntil(() => ChestsManager.GetChest(ChestOrigin.LevelUpReward) is not null));
        PlayerStateManager.Instance.Keep();
        string file = Path.Combine(Paths.Writable, "default_player_state.bytes");
        byte[] kept = File.ReadAllBytes(file);
        m_game.Restart(() =>
        {
            File.WriteAllBytes(file, kept);
            m_game.ChangeSilently(state => (state.Chest(ChestOrigin.LevelUpReward).Status, state.Chest(ChestOrigin.LevelUpReward).UnlockedCount) = (ChestStatus.Inactive, 0));
        });
        bool isAsked = false;
        m_game.Server.Called += path => isAsked |= path == "/ChestsOpenChest";
        m_game.Server.Faults.Add("/accounts/login", Fault.Late(2));         // home comes before
        Assert.True(m_game.Connect());
        m_game.Frames(300);
        Assert.False(isAsked);
    }
}
