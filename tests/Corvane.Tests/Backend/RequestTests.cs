using Corvane.Backend;
using Corvane.Backend.Requests;
using Corvane.Screens.Flow;
using Server.Faults;
using StateServerApi;
using Tarvo.Enums;
using static Corvane.Backend.Requests.RESTDispatch;

namespace Corvane.Tests;

/// <summary>Whatever happens to a request, whoever asked gets one answer, and the next request is sent.</summary>
public sealed class RequestTests
{
    [Fact]
    public void Every_request_is_answered_exactly_once()
    {
        (Fault? Fault, ErrorState Expected)[] table =
        [
            (null, ErrorState.None),
            (Fault.Late(0.3), ErrorState.None),
            (Fault.Twice, ErrorState.None),
            (Fault.Silent, ErrorState.ErrorOccured),
            (Fault.Refused, ErrorState.ErrorOccured),
            (Fault.Cut, ErrorState.ErrorOccured),
            (Fault.Garbled, ErrorState.ErrorOccured),
            (Fault.Damaged("EventSchedules"), ErrorState.None),
            (Fault.Damaged("SeasonSchedules"), ErrorState.None),
            (Fault.Status(500), ErrorState.ErrorOccured),
            (Fault.Status(440), ErrorState.ErrorOccured),
            (Fault.Error(ErrorCodes.InvalidParameters, Severity.Info), ErrorState.ServerError),
            (Fault.OldVersion, ErrorState.ServerError),
            (Fault.Redirect, ErrorState.None),
        ];
        using OnlineGame game = OnlineGame.LogIn();
        OnlineGame.BearFailures();
        Assert.True(game.RunUntil(() => !RESTQueue.CallInProgress));
        foreach ((Fault? fault, ErrorState expected) in table)
        {
            if (fault is not null)
            {
                game.Server.Faults.Add("/PlayerSetFlag", fault);
            }
            List<ErrorState> answers = [], later = [];
            SetFlag(answers);
            SetFlag(later);
            Assert.True(game.RunUntil(() => !RESTQueue.CallInProgress));
            Assert.Equal((fault, $"{expected}", $"{ErrorState.None}"), (fault, string.Join(' ', answers), string.Join(' ', later)));
        }
    }

    [Fact]
    public void A_request_without_an_endpoint_is_answered_too()
    {
        using OnlineGame game = OnlineGame.LogIn();
        List<ErrorState> answers = [];
        RESTQueue.PostWithAuthorization(Endpoints.DebugResetCycle, null, CreateBinaryResponseHandler(UpdateTypes.Unknown, (_, _, state) => answers.Add(state)));
        Assert.True(game.RunUntil(() => !RESTQueue.CallInProgress));
        Assert.Equal([ErrorState.ErrorOccured], answers);
    }

    [Fact]
    public void What_is_asked_while_the_game_begins_anew_is_answered_once()
    {
        using OnlineGame game = OnlineGame.LogIn();
        Assert.True(game.RunUntil(() => !RESTQueue.CallInProgress));
        game.Server.Faults.Add("/PlayerSetFlag", Fault.Late(0.5));
        List<ErrorState> sent = [], waiting = [], later = [];
        SetFlag(sent);
        SetFlag(waiting);
        AppFlow.Instance!.ReloadApp();
        game.Frames(1);
        SetFlag(later);
        Assert.True(game.FinishLogin());
        Assert.True(game.RunUntil(() => later.Count > 0 && !RESTQueue.CallInProgress));
        Assert.Equal((1, 1, 1), (sent.Count, waiting.Count, later.Count));
    }

    [Fact]
    public void What_was_under_way_when_the_server_was_lost_is_answered_once_by_this_device()
    {
        using OnlineGame game = OnlineGame.LogIn();
        Assert.True(game.RunUntil(() => !RESTQueue.CallInProgress));
        ConnectionManager.Instance!.CanTurnOffline = () => true;
        ConnectionManager.Patience = TimeSpan.Zero;
        game.Server.Faults.Add("/PlayerSetLegalData", Fault.Refused);
        game.Server.Faults.Add("/gatekeeper", Fault.Refused);
        List<ErrorState> answers = [];
        RESTQueue.PostWithAuthorization(
            Endpoints.PlayerSetLegalData, new SetLegalDataRequest { Age = 30 }, CreateBinaryResponseHandler(UpdateTypes.SetLegalData, (_, _, state) => answers.Add(state)));
        Assert.True(game.RunUntil(() => RESTClient.IsOffline && !RESTQueue.CallInProgress));
        Assert.Equal([ErrorState.None], answers);
        Assert.Equal((true, 30), (RESTClient.IsOffline, OnlineGame.Player.Age));
    }

    [Fact]
    public void Servers_that_are_gone_are_asked_ever_less_often_and_at_once_when_the_player_wants_something()
    {
        using OnlineGame game = OnlineGame.LogIn();
        Assert.True(game.RunUntil(() => !RESTQueue.CallInProgress));
        int asked = 0;
        URLManager.FindGatekeeper = () =>
        {
            asked++;
            return Task.FromResult<Uri?>(new Uri(game.Server.Url + "/gatekeeper"));
        };
        try
        {
            game.Server.Faults.Add(Fault.Refused);
            SetFlag([]);
            int quietly = AskedIn(seconds: 20, wantsMore: false), urgently = 0;
            Assert.InRange(quietly, 1, 14);
            for (int i = 0; i < 3 && urgently <= quietly; i++)                  // the game's seconds are short: a busy machine may not answer within them
            {
                urgently = AskedIn(seconds: 20, wantsMore: true);
            }
            Assert.True(urgently > quietly, $"{urgently} times in place of {quietly}");
        }
        finally
        {
            URLManager.FindGatekeeper = null;
        }

        int AskedIn(double seconds, bool wantsMore)
        {
            (int before, double end) = (asked, Time.UnscaledNow + seconds);
            for (int frame = 0; Time.UnscaledNow < end; frame++)
            {
                if (wantsMore && frame % 10 == 0)
                {
                    SetFlag([]);
                }
                game.Frames(1);
                Thread.Sleep(1);
            }
            return asked - before;
        }
    }

    private static void SetFlag(List<ErrorState> answers) => RESTQueue.PostWithAuthorization(
        Endpoints.PlayerSetFlag,
        new SetFlagRequest { Flag = Enum.GetValues<Flags>()[0], Value = true },
        CreateBinaryResponseHandler(UpdateTypes.SetFlag, (_, _, state) => answers.Add(state)),
        timeout: 1);
}
