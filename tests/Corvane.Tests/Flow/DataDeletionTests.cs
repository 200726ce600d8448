using Corvane.Backend;
using Corvane.Input.Settings;
using Corvane.Screens.App;
using Corvane.Screens.Flow;
using Corvane.Screens.Settings;
using Corvane.Ui.Framework;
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
        SettingsManager.Instance!.MusicEnabled = false;
        if (!online)
        {
            game.Restart();
        }
        Assert.Equal((player, false), (AccountManager.AccountId, SettingsManager.Instance!.MusicEnabled));
        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.settings);
        Assert.True(game.RunUntil(() => Scenes.FindComponent<SettingsDialog>() is not null));

        Scenes.FindComponent<SettingsDialog>()!.DeleteAllDataPressed();
        NextQuestion(game).Confirm();
        NextQuestion(game).Decline();
        game.Frames(60);
        Assert.Equal((player, true), (AccountManager.AccountId, AppFlow.Instance!.IsGameReady));

        Scenes.FindComponent<SettingsDialog>()!.DeleteAllDataPressed();
        NextQuestion(game).Confirm();
        NextQuestion(game).Confirm();
        Assert.True(game.RunUntil(() => !AppFlow.Instance!.IsGameReady));
        Assert.True(online ? game.FinishLogin() : game.RunUntil(() => AppFlow.Instance!.IsGameReady), string.Join('\n', game.Written));
        Assert.NotEqual(player, AccountManager.AccountId);
        Assert.True(SettingsManager.Instance!.MusicEnabled);
        Assert.Equal(!online, game.Server.Accounts.Find(player) is not null);
    }

    private static DialogGeneralInformation NextQuestion(OnlineGame game)
    {
        game.Frames(60);
        Assert.True(DialogSystem.Instance.IsPageOpen(DialogPageIdentifier.general_information), string.Join('\n', game.Written));
        return Scenes.FindComponent<DialogGeneralInformation>()!;
    }
}
