using Corvane.Backend;
using Corvane.Backend.Player;
using Corvane.Backend.Requests;
using Corvane.Platform;
using Corvane.Screens.App;
using Corvane.Screens.Flow;
using Corvane.Ui.Framework;
using Server.Accounts;
using Server.Faults;
using Tarvo.Enums;

namespace Corvane.Tests;

public sealed class LoginTests
{
    private const string Login = "/accounts/login";

    [Fact]
    public void A_player_is_there_again_after_a_restart()
    {
        using OnlineGame game = OnlineGame.LogIn();
        long account = AccountManager.AccountId;
        Assert.Equal((true, $"{account}"), (account != 0, AccountManager.LastValidAccountIdString));
        game.Restart();
        Assert.True(game.Connect());
        Assert.Equal((account, "Anna"), (AccountManager.AccountId, OnlineGame.Player.PlayerName));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whom_the_player_chose_of_two_is_there_at_each_later_start(bool choosesDeviceAccount)
    {
        using OnlineGame game = OnlineGame.LogIn();
        long first = AccountManager.AccountId;
        game.Restart();
        game.Server.Faults.Add(Login, Fault.Conflict);
        AppFlow.Instance!.ReloadAppWithConsentPrompt();
        Assert.True(game.RunUntil(() => Scenes.FindComponent<AccountConflictDialog>() is { IsActiveAndEnabled: true }));
        game.Frames(60);
        AccountConflictDialog question = Scenes.FindComponent<AccountConflictDialog>()!;
        if (choosesDeviceAccount)
        {
            question.Action_SelectDeviceAccount();
        }
        else
        {
            question.Action_SelectAnonymousAccount();
        }
        game.Frames(60);
        game.Press(KeyCode.Return);
        Assert.True(game.FinishLogin(), string.Join('\n', game.Written));
        long chosen = AccountManager.AccountId;
        Assert.Equal(choosesDeviceAccount, chosen != first);
        game.Restart();
        Assert.True(game.Connect());
        Assert.Equal(chosen, AccountManager.AccountId);
    }

    [Fact]
    public void A_code_of_another_device_leads_to_the_player_there()
    {
        using OnlineGame game = OnlineGame.LogIn();
        long first = AccountManager.AccountId;
        (bool IsDone, string? Code, DateTime End) answer = default;
        Assert.True(AccountManager.Instance!.RequestLinkCode((isDone, code, end) => answer = (isDone, code, end)));
        Assert.False(AccountManager.Instance.RequestLinkCode((_, _, _) => Assert.Fail("One question at a time")));
        Assert.True(game.RunUntil(() => answer.IsDone));
        Assert.InRange(answer.End - ServerTime.CurrentTime, TimeSpan.FromMinutes(9), new TimeSpan(0, 10, 5));

        game.Restart();
        QXDeviceAccount.SignIn(new GameCenterLocalPlayer("other device", "Anna"));
        Assert.True(game.Connect());
        Assert.NotEqual(first, AccountManager.AccountId);
        List<bool> answers = [];
        game.Server.Faults.Add("/AccountLink", Fault.Refused);
        foreach (string code in new[] { answer.Code!, "wrong", answer.Code! })
        {
            Assert.True(AccountManager.Instance.RequestSubmitLinkCode(code, answers.Add));
            Assert.True(game.RunUntil(() => AccountManager.Instance.Status == AccountManager.AccountManagerStatus.LoggedIn));
        }
        Assert.Equal([false, false, true], answers);
        game.Restart();
        Assert.True(game.Connect());
        Assert.Equal(first, AccountManager.AccountId);
    }
}
