using System.Text.Json.Nodes;
using Corvane.Platform;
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
    private Settings m_settings = null!;

    public async ValueTask InitializeAsync()
    {
        m_server = await GameServer.Start(m_home);
        m_settings = new Settings(new Uri(m_server.Url + "/receiver"));
    }

    public ValueTask DisposeAsync()
    {
        HomeServices.Locate(null);
        m_client.Dispose();
        return m_server.DisposeAsync();
    }

    [Theory]
    [InlineData(true, true)]
    [InlineData(false, false)]                                              // the server refuses, or is not there: it is asked again at once
    [InlineData(true, false)]                                               // its answer gets lost
    [InlineData(false, null)]                                               // the game is killed before the events leave it
    [InlineData(true, null)]                                                // and before it hears that they have arrived
    public void Each_event_arrives_once_whatever_becomes_of_the_first_try(bool arrives, bool? answer)
    {
        int tries = 0;
        AnalyticsSystem system = Begin(Try);
        PushAll(system);
        system.ProcessManualQueue(1);
        Run(system);
        Assert.Equal(answer switch { true => 3, false => 4, null => 1 }, tries);
        if (answer is null)
        {
            system = Begin(Try);
        }
        else
        {
            BeginSession(system);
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
        m_settings.IsAnalyticsEventsSendingAllowed = false;
        AnalyticsSystem system = Begin(Send);
        var early = new CountedEvent(0, isReady: false);
        system.PushAnalyticsEventToManualQueue(early, 1);
        system.PushAnalyticsEventToManualQueue(new CountedEvent(1), 1);
        early.IsLateDataReady = true;
        Run(system);
        File.AppendAllText(Path.Combine(m_folder, "pending_events.log"), """{"data":{"number":""");   // killed while it wrote
        system = Begin(Send);
        system.PushAnalyticsEventToManualQueue(new CountedEvent(2), 1);
        system = Begin(Send);
        Run(system);
        Assert.Empty(Received());
        m_settings.IsAnalyticsEventsSendingAllowed = true;
        Run(system);
        Assert.Equal([1, 0, 2], Received());

        m_settings.IsAnalyticsEventsSendingAllowed = false;
        PushAll(system);
        m_settings.IsAnalyticsEventsCollectionAllowed = false;
        Run(system);
        Assert.Empty(Directory.GetFiles(m_folder));
        m_settings.IsAnalyticsEventsCollectionAllowed = m_settings.IsAnalyticsEventsSendingAllowed = true;
        Run(system);
        Assert.Equal(3, Received().Length);
    }

    [Fact]
    public void Events_that_nobody_takes_are_given_up_in_the_end_and_do_not_keep_others_from_arriving()
    {
        int refusals = 0;
        AnalyticsSystem system = Begin(Try);
        PushAll(system);
        system.ProcessManualQueue(1);
        Run(system);
        Run(system);
        Assert.Equal(4, refusals);
        Assert.Equal(Enumerable.Range(50, Count - 50), Received());
        for (int start = 0; start < 2; start++)
        {
            Run(Begin(Try));
        }
        Assert.Equal(5, refusals);

        void Try(JSONArray events, Action<bool> onAnswer)
        {
            bool isBad = events[0] is JSONHashtable first && first.GetInt("number") == 0;
            refusals += isBad ? 1 : 0;
            if (!isBad)
            {
                Deliver(events);
            }
            onAnswer(!isBad);
        }
    }

    [Fact]
    public void Events_leave_when_their_queue_is_long_enough_or_somebody_sends_it()
    {
        AnalyticsSystem system = Begin(Send);
        PushAutomatic(0);
        PushAutomatic(1);
        foreach ((int number, int category) in new[] { (10, 1), (20, 2), (30, Settings.Disabled), (40, 0) })
        {
            system.PushAnalyticsEventToManualQueue(new CountedEvent(number), category);
        }
        system.ProcessManualQueue(0);
        Expect();
        system.ProcessManualQueue(2);
        Expect(20);
        PushAutomatic(2);
        Expect(20, 0, 1, 2);
        PushAutomatic(3);
        system.ProcessAutomaticQueueImmediately();
        Expect(20, 0, 1, 2, 3);
        system.ClearManualAnalyticsEventsCachedForCategory(1);
        system.PushAnalyticsEventToManualQueue(new CountedEvent(11), 1);
        PushAutomatic(4);
        system.ProcessManualQueue();
        Expect(20, 0, 1, 2, 3, 11);
        system.ProcessAnalyticsEventImmediately(new CountedEvent(50));
        Expect(20, 0, 1, 2, 3, 11, 50);

        void PushAutomatic(int number) => system.PushAnalyticsEventToAutomaticQueue(new CountedEvent(number));

        void Expect(params int[] numbers)
        {
            Run(system);
            Assert.Equal(numbers, Received());
        }
    }

    [Fact]
    public void Early_events_wait_for_no_consent_and_those_of_a_crash_and_of_another_file_are_sent_with_the_others()
    {
        m_settings.IsAnalyticsEventsSendingAllowed = false;
        AnalyticsSystem system = Begin(Send);
        system.ProcessAnalyticsEventImmediately(new CountedEvent(0));
        system.ProcessAnalyticsEventImmediately(new CountedEvent(1) { CanBeSentEarly = true });
        Run(system);
        Assert.Equal([1], Received());
        system.SaveCrashDataToDisk(new CountedEvent(2, isReady: false));
        system = Begin(Send);
        string other = Path.Combine(m_folder, "other.log");
        File.WriteAllText(other, """
            {"data":{"number":3}, "event_attempts":4, "can_be_sent_early":"False"}
            {"data":{"number":4}, "event_attempts":0, "can_be_sent_early":"True"}

            """);
        system.ResendEventsFromDisk(other);
        Assert.False(File.Exists(other));
        Run(system);
        Assert.Equal([1, 4], Received());
        m_settings.IsAnalyticsEventsSendingAllowed = true;
        Run(system);
        Assert.Equal([1, 4, 0, 2, 3], Received());
    }

    [Fact]
    public void A_device_keeps_its_name_until_it_is_cleared_and_exceptions_are_heard_until_the_end()
    {
        using var host = new GameHost();
        QXEngineCore core = new SceneObject("core").AddComponent<QXEngineCore>();
        AnalyticsSystem system = Begin(Send);
        Assert.Equal("analytics_id_not_used", system.AnalyticsId);
        core.LogException("unheard", "");
        m_settings.UseAnalyticsId = m_settings.UseManagedExceptionHandler = true;
        system = Begin(Send);
        string first = system.AnalyticsId!;
        Assert.True(Guid.TryParse(first, out _));
        core.LogException("heard", "");
        system.Shutdown();
        core.LogException("too late", "");
        Assert.Equal(["heard"], m_settings.Exceptions);
        system.Initialise(m_settings);
        Assert.Equal(first, system.AnalyticsId);
        system.ClearAnalyticsId();
        Assert.NotEqual(first, Begin(Send).AnalyticsId);
    }

    [Fact]
    public void A_service_counts_what_is_published_while_its_exchange_lives()
    {
        HomeServices.Locate(new Uri(m_server.Url));
        AnalyticsSystem system = Begin(Send);
        ProcessManager.RegisterSystem(system, canReplace: true);
        var exchange = new Exchange();
        exchange.PublishMessage(1);
        ProcessManager.ProcessSystemAction(exchange, SystemAction.Initialise);
        exchange.PublishMessage(2);
        ProcessManager.ProcessSystemAction(exchange, SystemAction.Shutdown);
        exchange.PublishMessage(3);
        Analytics.ProcessAutomaticQueueImmediately();
        Run(system);
        Assert.Equal([2], Received());
        ProcessManager.UnregisterSystem(system);
    }

    private AnalyticsSystem Begin(Action<JSONArray, Action<bool>> post)
    {
        var system = new AnalyticsSystem(m_folder, (_, events, onAnswer) => post(events, onAnswer));
        system.Initialise(m_settings);
        return system;
    }

    private static void BeginSession(AnalyticsSystem system)
    {
        system.ProcessManualQueue(1);
        system.ResetEventIndex();
    }

    private static void PushAll(AnalyticsSystem system)
    {
        for (int i = 0; i < Count; i++)
        {
            system.PushAnalyticsEventToManualQueue(new CountedEvent(i), 1);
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

    private sealed class Settings(Uri receiver) : IAnalyticsSettings
    {
        public const int Disabled = 3;

        public List<string> Exceptions { get; } = [];

        public string GameID => "corvane";

        public string Environment => "test";

        public Uri ServerBaseURL => receiver;

        public int MaxQueueLength => 3;

        public int MaxSendAttempts => 3;

        public int MaxBatchSize => 50;

        public bool IsAnalyticsEventsSendingAllowed { get; set; } = true;

        public bool IsAnalyticsEventsCollectionAllowed { get; set; } = true;

        public bool PersistentEventIndex => true;

        public bool UseAnalyticsId { get; set; }

        public bool UseManagedExceptionHandler { get; set; }

        public Action<string, string> ManagedExceptionHandlerCallback => (message, _) => Exceptions.Add(message);

        public bool IsAnalyticsEventToManualQueueCollectionEnabled(int category) => category != Disabled;
    }

    private sealed class Exchange : AnalyticsEventMessageExchange
    {
        protected override IReadOnlyList<AnalyticsServiceBase> AnalyticsServices { get; } = [new Service()];
    }

    private sealed class Service : AnalyticsServiceBase
    {
        public override void Initialise(AnalyticsEventMessageExchange exchange)
        {
            base.Initialise(exchange);
            exchange.SubscribeToMessage<int>(Count);
        }

        private static void Count(ref int number) => AddEventToAutomaticQueue(new CountedEvent(number));
    }
}
