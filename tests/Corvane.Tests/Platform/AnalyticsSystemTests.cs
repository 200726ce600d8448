using System.Text.Json.Nodes;
using Corvane.Platform.Metrics;
using Quillon;
using Server;

namespace Corvane.Tests;

/// <summary>The game's events on their way to the server that keeps them.</summary>
public sealed class AnalyticsSystemTests : IAsyncLifetime
{
    private const int Count = 120;

    private readonly string m_folder = Directory.CreateTempSubdirectory().FullName, m_home = Directory.CreateTempSubdirectory().FullName;
    private readonly HttpClient m_client = new();
    private GameServer m_server = null!;
    private bool m_isCollectionAllowed = true, m_isSendingAllowed = true;

    public async ValueTask InitializeAsync() => m_server = await GameServer.Start(m_home);

    public ValueTask DisposeAsync()
    {
        m_client.Dispose();
        return m_server.DisposeAsync();
    }

    [Theory]
    [InlineData(true, true)]
    [InlineData(false, false)]                                              // the server refuses, or is not there
    [InlineData(true, false)]                                               // its answer gets lost
    [InlineData(false, null)]                                               // the game is killed before the events leave it
    [InlineData(true, null)]                                                // and before it hears that they have arrived
    public void Each_event_arrives_once_whatever_becomes_of_the_first_try(bool arrives, bool? answer)
    {
        int tries = 0;
        AnalyticsSystem system = Begin(Try);
        PushAll(system);
        system.SendAnalyticsEvents(isSessionOver: false);
        Run(system);
        Assert.Equal(answer == true ? 3 : 1, tries);
        if (answer is null)
        {
            system = Begin(Try);
        }
        else
        {
            system.SendAnalyticsEvents(isSessionOver: true);
        }
        Run(system);
        Assert.Equal(Enumerable.Range(0, Count), Received());
        Assert.Empty(Directory.GetFiles(m_folder, "pending*"));

        void Try(JSONArray events, Action<bool> onAnswer)
        {
            Assert.True(events.Count <= 50);
            bool isFirst = tries++ == 0;
            if (arrives || !isFirst)
            {
                Deliver(events);
            }
            if ((isFirst ? answer : true) is { } hasArrived)
            {
                onAnswer(hasArrived);
            }
        }
    }

    [Fact]
    public void Events_wait_for_the_login_and_for_the_players_consent_also_in_the_next_game_and_a_refusal_deletes_them()
    {
        m_isSendingAllowed = false;
        AnalyticsSystem system = Begin(Send);
        var early = new CountedEvent(0, isReady: false);
        system.PushAnalyticsEvent(early);
        system.PushAnalyticsEvent(new CountedEvent(1));
        early.IsLateDataReady = true;
        Run(system);
        File.AppendAllText(Path.Combine(m_folder, "pending_events.log"), """{"data":{"number":""");   // killed while it wrote
        system = Begin(Send);
        system.PushAnalyticsEvent(new CountedEvent(2));
        system = Begin(Send);
        Run(system);
        Assert.Empty(Received());
        m_isSendingAllowed = true;
        Run(system);
        Assert.Equal([1, 0, 2], Received());

        m_isSendingAllowed = false;
        PushAll(system);
        m_isCollectionAllowed = false;
        Run(system);
        Assert.Empty(Directory.GetFiles(m_folder));
        (m_isCollectionAllowed, m_isSendingAllowed) = (true, true);
        Run(system);
        Assert.Equal(3, Received().Length);
    }

    [Fact]
    public void Events_that_nobody_takes_are_given_up_in_the_end_and_do_not_keep_others_from_arriving()
    {
        AnalyticsSystem system = Begin((events, onAnswer) =>
        {
            bool isBad = events[0] is JSONHashtable first && first.GetInt("number") == 0;
            if (!isBad)
            {
                Deliver(events);
            }
            onAnswer(!isBad);
        });
        PushAll(system);
        for (int session = 0; session < 6; session++)
        {
            system.SendAnalyticsEvents(isSessionOver: true);
            Run(system);
        }
        Assert.Equal(Enumerable.Range(50, Count - 50), Received());
    }

    private AnalyticsSystem Begin(Action<JSONArray, Action<bool>> post) => new(m_folder, () => m_isCollectionAllowed, () => m_isSendingAllowed, post);

    private static void PushAll(AnalyticsSystem system)
    {
        for (int i = 0; i < Count; i++)
        {
            system.PushAnalyticsEvent(new CountedEvent(i));
        }
    }

    private static void Run(AnalyticsSystem system)
    {
        for (int frame = 0; frame < 5; frame++)
        {
            ProcessManager.ProcessSystemAction(system, SystemAction.Update);
        }
    }

    private void Send(JSONArray events, Action<bool> onAnswer)
    {
        Deliver(events);
        onAnswer(true);
    }

    private void Deliver(JSONArray events)
    {
        using var request = new HttpRequestMessage(HttpMethod.Post, m_server.Url + "/receiver") { Content = new StringContent(JSONSerializer.Encode(events)!) };
        m_client.Send(request).Dispose();
    }

    private int[] Received() => File.Exists(Path.Combine(m_home, "analytics.jsonl"))
        ? [.. File.ReadLines(Path.Combine(m_home, "analytics.jsonl")).Select(line => JsonNode.Parse(line)!["number"]!.GetValue<int>())]
        : [];
}
