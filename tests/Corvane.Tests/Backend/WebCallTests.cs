using System.Net;
using System.Text;
using Corvane.Backend;
using Corvane.Backend.Requests;
using Quillon;
using Tarvo.Enums;
using static Corvane.Backend.Requests.RequestBehaviour;

namespace Corvane.Tests;

/// <summary>Calls to servers of others, here one that sends back what it got.</summary>
public sealed class WebCallTests : IDisposable
{
    private readonly HttpListener m_server = new();
    private readonly GameHost m_host = new();
    private readonly Uri m_address;

    public WebCallTests()
    {
        using (var free = new System.Net.Sockets.TcpListener(IPAddress.Loopback, 0))
        {
            free.Start();
            m_address = new Uri($"http://127.0.0.1:{((IPEndPoint)free.LocalEndpoint).Port}/");
        }
        m_server.Prefixes.Add(m_address.ToString());
        m_server.Start();
        _ = Task.Run(Echo);
    }

    public void Dispose()
    {
        m_server.Close();
        m_host.Dispose();
    }

    [Fact]
    public void Whatever_is_sent_arrives_in_its_form_and_the_answer_comes_in_the_one_that_was_asked_for()
    {
        Assert.Equal((Status.Success, "text/*, */* application/x-www-form-urlencoded a%26=1&b=2"), Ask<string>(new Dictionary<string, string> { ["a&"] = "1", ["b"] = "2" }));
        Assert.Equal((Status.Success, "text/*, */* application/text "), Ask<string>(null));
        Assert.Equal((Status.MalformedResponse, null), Ask<JSONHashtable>(new[] { 1, 2 }));
        Assert.False(HTTPRequestBehaviour.Post<string>(m_address, 3, (_, _) => Assert.Fail("Nothing was sent")));
    }

    [Theory]
    [InlineData("""{"code":0,"server":"there","accessToken":"secret","payload":{"x":5}}""", Status.Success, "there", 5)]
    [InlineData("""{"code":878264154,"server":"there"}""", Status.Success, "", null)]
    [InlineData("""{"server":"there"}""", Status.MalformedResponse, null, null)]
    [InlineData("""{"code":0}""", Status.MalformedResponse, null, null)]
    public void A_gatekeeper_names_a_server_or_refuses(string answer, Status expected, string? server, int? payload)
    {
        var gatekeeper = new GateKeeperCommunicator(new Uri(m_address, "echo")) { Body = { ["answer"] = answer } };
        List<Status> answers = [];
        gatekeeper.RequestEntryPoint(answers.Add);
        Wait(() => answers.Count > 0);
        Assert.Equal([expected], answers);
        Assert.Equal((server, payload), (gatekeeper.Response?.Server, gatekeeper.Response?.Payload?.GetInt("x")));
        Assert.Equal(server == "", gatekeeper.Response?.Code == ErrorCodes.VersionOutOfDate);
    }

    [Theory]
    [InlineData("""{"code":0,"server":"http://there//","environment":"home"}""", "http://there", "home", null)]
    [InlineData("""{"code":0,"server":"http://there","payload":{"servers":[{"gs":"http://a"},{"gs":"http://b/"}],"analyticsGameId":"x"}}""", "http://b", null, "x")]
    [InlineData("""{"code":0,"server":"http://there","payload":{"servers":[],"analyticsGameId":5}}""", "http://there", null, null)]
    [InlineData("""{"code":0,"server":"http://there","payload":"none"}""", "http://there", null, null)]
    [InlineData("""{"code":0,"server":"http://there","payload":{"servers":[{"name":"a"}]}}""", null, null, null)]
    [InlineData("""{"code":878264154,"server":"http://there"}""", null, null, null)]
    [InlineData("""{"server":"http://there"}""", null, null, null)]
    [InlineData("[]", null, null, null)]
    public void The_games_own_gatekeeper_may_say_more(string answer, string? server, string? environment, string? gameId)
    {
        URLManager.GatekeeperURL = new Uri(m_address, "?say=" + Uri.EscapeDataString(answer));
        try
        {
            RESTClient.SetRESTMode(RESTClient.RESTMode.HTTP);
            ConnectionSettings? settings = null;
            URLManager.RequestEntryFromGatekeeper(heard => settings = heard);
            Wait(() => settings is not null);
            Assert.Equal((server, environment, gameId, server is null), (settings!.URL, settings.Environment, settings.AnalyticsGameId, settings.ErrorCode != 0));
        }
        finally
        {
            RESTClient.SetRESTMode(RESTClient.RESTMode.Offline);
            URLManager.GatekeeperURL = null;
        }
    }

    private (Status, T?) Ask<T>(object? body) where T : class
    {
        (Status, T?)? answer = null;
        Assert.True(HTTPRequestBehaviour.Post<T>(m_address, body, (status, data) => answer = (status, data)));
        Wait(() => answer is not null);
        return answer!.Value;
    }

    private void Wait(Func<bool> condition)
    {
        for (int i = 0; i < 2000 && !condition(); i++, Thread.Sleep(5))
        {
            m_host.RunFrame(RaceRunner.Frame);
        }
    }

    /// <summary>Answers with the forms that it was told and what came, or with the answer that was sent along.</summary>
    private async Task Echo()
    {
        while (m_server.IsListening)
        {
            HttpListenerContext call;
            try
            {
                call = await m_server.GetContextAsync();
            }
            catch (Exception failure) when (failure is HttpListenerException or ObjectDisposedException)
            {
                return;
            }
            using var reader = new StreamReader(call.Request.InputStream);
            string body = await reader.ReadToEndAsync();
            string answer = call.Request.QueryString["say"] is { } said ? said : call.Request.Url!.AbsolutePath == "/echo"
                ? System.Text.Json.Nodes.JsonNode.Parse(body)!["answer"]!.GetValue<string>()
                : $"{call.Request.Headers["Accept"]} {call.Request.ContentType} {body}";
            await call.Response.OutputStream.WriteAsync(Encoding.UTF8.GetBytes(answer));
            call.Response.Close();
        }
    }
}
