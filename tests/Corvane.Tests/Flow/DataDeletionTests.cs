using Corvane.Backend;
using Corvane.Input.Settings;
using Corvane.Localisation;
using Corvane.Meta.Achievements;
using Corvane.Screens.App;
using Corvane.Screens.Flow;
using Corvane.Screens.Settings;
using Corvane.Ui.Framework;
using Quillon;
using Server.Accounts;
using Tarvo.Enums;

namespace Corvane.Tests;

public sealed class DataDeletionTests
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_player_is_forgotten_after_the_second_yes_and_the_game_begins_anew(bool online)
    {
        using OnlineGame game = OnlineGame.LogIn();
        long player = AccountManager.AccountId;
        game.Change(state => state.Counter(Counters.WinStreak).Value = 10);
        Assert.Equal(3, Reached());
        SettingsManager.Instance!.MusicEnabled = false;
        if (!online)
        {
            game.Restart();
        }
        Assert.Equal((player, false), (AccountManager.AccountId, SettingsManager.Instance!.MusicEnabled));
        string reports = Path.Combine(Paths.Writable, "crash"), log = Path.Combine(Paths.Writable, "Logs", "2026-01-31_10-00-00.txt"), events = Path.Combine(Paths.Writable, "pending_events.log");
        Log.Exception(new InvalidOperationException($"something that {player} has done"));
        foreach (string old in new[] { Path.Combine(reports, "2026-01-31 10.00.00.txt"), log, events })
        {
            Directory.CreateDirectory(Path.GetDirectoryName(old)!);
            File.WriteAllText(old, $"Account = {player}");
        }
        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.settings);
        Assert.True(game.RunUntil(() => Scenes.FindComponent<SettingsDialog>() is not null));

        Scenes.FindComponent<SettingsDialog>()!.DeleteAllDataPressed();
        NextQuestion(game).Decline();
        game.Frames(60);
        Assert.Equal((player, true), (AccountManager.AccountId, AppFlow.Instance!.IsGameReady));

        Scenes.FindComponent<SettingsDialog>()!.DeleteAllDataPressed();
        NextQuestion(game).Confirm();
        Assert.True(game.RunUntil(() => !AppFlow.Instance!.IsGameReady));
        Assert.True(online ? game.FinishLogin() : game.RunUntil(() => AppFlow.Instance!.IsGameReady), string.Join('\n', game.Written));
        Assert.NotEqual(player, AccountManager.AccountId);
        Assert.True(SettingsManager.Instance!.MusicEnabled);
        Assert.Equal(!online, game.Server.Accounts.Find(player) is not null);
        Assert.DoesNotContain($"{player}", File.Exists(events) ? File.ReadAllText(events) : "", StringComparison.Ordinal);      // the next player is counted anew
        Assert.Equal(0, Reached());
        game.Restart();
        Assert.Empty(Directory.GetFiles(reports, "*.txt"));
        Assert.False(File.Exists(log));
    }

    [Fact]
    public void Where_the_server_refuses_nothing_is_deleted_and_the_player_is_told()
    {
        using OnlineGame game = OnlineGame.LogIn();
        SettingsManager.Instance!.MusicEnabled = false;
        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.settings);
        Assert.True(game.RunUntil(() => Scenes.FindComponent<SettingsDialog>() is not null));
        Scenes.FindComponent<SettingsDialog>()!.DeleteAllDataPressed();
        DialogGeneralInformation question = NextQuestion(game);
        game.Server.Accounts.Delete(game.Server.Accounts.Find(AccountManager.AccountId)!);  // it does not know the player any more
        question.Confirm();
        string failed = StringTable.GetString("BODY_DELETE_DATA_FAILED");
        Assert.True(game.RunUntil(() => OverlaySystem.Instance.IsOpen(OverlayPageIdentifier.error) && Scenes.FindComponent<DialogGeneralInformation>()?.Information.Value == failed), string.Join('\n', game.Written));
        Assert.False(SettingsManager.Instance!.MusicEnabled);
    }

    /// <summary>How many achievements the player has.</summary>
    private static int Reached() => ProcessManager.GetSystem<AchievementsManager>()!.Deeds.Sum(deed => deed.Reached);

    private static DialogGeneralInformation NextQuestion(OnlineGame game)
    {
        game.Frames(60);
        Assert.True(DialogSystem.Instance.IsPageOpen(DialogPageIdentifier.general_information), string.Join('\n', game.Written));
        return Scenes.FindComponent<DialogGeneralInformation>()!;
    }
}
