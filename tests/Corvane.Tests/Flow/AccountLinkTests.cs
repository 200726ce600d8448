using Corvane.Backend;
using Corvane.Localisation;
using Corvane.Platform;
using Corvane.Screens.App;
using Corvane.Screens.Flow;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>One player on two devices.</summary>
public sealed class AccountLinkTests
{
    [Fact]
    public void A_code_brings_the_player_to_another_device()
    {
        using OnlineGame game = OnlineGame.LogIn();
        long player = AccountManager.AccountId;
        AccountLinkDialog page = Open(game);
        page.OnMoveToDeviceTypeSelectPressed();
        page.OnRequestLinkCodePressed();
        Assert.True(game.RunUntil(() => page.IsLinkCodeDisplay.Value), string.Join('\n', game.Written));
        string code = page.LinkCode.Value;
        Assert.Matches("^[a-z0-9]{4} [a-z0-9]{4}$", code);
        Assert.NotEmpty(page.LinkCodeTimeRemaining.Value);

        Paths.Writable = Directory.CreateTempSubdirectory().FullName;
        QXDeviceAccount.SignIn(new GameCenterLocalPlayer("another device", "Bert"));
        game.Restart();
        Assert.True(game.Connect(), string.Join('\n', game.Written));
        Assert.NotEqual(player, AccountManager.AccountId);

        page = Open(game);
        page.OnMoveToSubmitLinkCodePressed();
        Type(page, "wrongcod");
        Assert.True(page.IsLinkCodeSubmitEnabled.Value);
        Submit(game, page);
        Answer(game, "TITLE_DIALOG_SERVER_ERROR");
        Assert.True(game.RunUntil(() => Scenes.FindComponent<AccountLinkDialog>()?.IsLinkCodeInput.Value == true), "the page does not come back after a wrong code");
        game.Frames(40);

        page = Scenes.FindComponent<AccountLinkDialog>()!;
        Type(page, code.ToUpperInvariant()[..7]);
        Assert.False(page.IsLinkCodeSubmitEnabled.Value);
        Assert.Equal(code, Type(page, " " + code.ToUpperInvariant() + " more"));
        Submit(game, page);
        Assert.True(game.RunUntil(() => AppFlow.Instance!.IsGameReady && AccountManager.AccountId == player), string.Join('\n', game.Written));
    }

    private static AccountLinkDialog Open(OnlineGame game)
    {
        DialogSystem.Instance.ShowPage(DialogPageIdentifier.account_link);
        Assert.True(game.RunUntil(() => Scenes.FindComponent<AccountLinkDialog>() is not null));
        game.Frames(40);
        return Scenes.FindComponent<AccountLinkDialog>()!;
    }

    /// <summary>Types as a player does, and gives what the field makes of it.</summary>
    private static string Type(AccountLinkDialog page, string text)
    {
        TextInput field = page.GetComponentInChildren<TextInput>(includeInactive: true)!;
        field.Value = text;
        page.OnLinkCodeInputValueChanged(text);
        return field.Value;
    }

    /// <summary>Sends the code, and says that this is meant.</summary>
    private static void Submit(OnlineGame game, AccountLinkDialog page)
    {
        page.OnRequestSubmitLinkCodePressed();
        Answer(game, "LABEL_ARE_YOU_SURE");
    }

    private static void Answer(OnlineGame game, string title)
    {
        Assert.True(game.RunUntil(() => Scenes.FindComponent<DialogGeneralInformation>()?.Title.Value == StringTable.GetString(title)), title);
        game.Frames(40);
        game.Press(KeyCode.Return);
    }
}
