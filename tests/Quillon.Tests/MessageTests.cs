namespace Quillon.Tests;

public sealed class MessageTests : IDisposable
{
    private readonly GameHost m_host = new();
    private readonly Heard m_heard = new();

    public MessageTests() => ProcessManager.ForceReset();

    public void Dispose()
    {
        m_host.Dispose();
        m_heard.Dispose();
    }

    [Fact]
    public void Messages_reach_those_who_listen_to_all_values_or_to_this_one()
    {
        var exchange = new MessageExchange<string>();
        var heard = new List<string>();
        exchange.SubscribeToMessage("click", () => heard.Add("none"));
        exchange.SubscribeToMessage("click", (ref int button) => heard.Add($"all {button}"));
        exchange.SubscribeToMessage("click", 2, (ref int button) => heard.Add($"two {button}"));
        exchange.PublishMessage("click", 1);
        exchange.PublishMessage("click", 2);
        exchange.PublishMessage("click", 2, MessageBroadcastType.Bound);
        exchange.PublishMessage("click");
        exchange.PublishMessage("press", 2);
        Assert.Equal(["all 1", "all 2", "two 2", "two 2", "none"], heard);

        ExchangeHandle old = exchange.GetExchangeHandle("click");
        ProcessManager.ProcessSystemAction(SystemAction.Shutdown);
        old.PublishMessage();
        Assert.Equal(5, heard.Count);
        old.SubscribeToMessage(() => { });
        Assert.StartsWith("Subscribing from an invalid exchange handle", Assert.Single(m_heard.Lines), StringComparison.Ordinal);
    }

    [Fact]
    public void A_publisher_hears_once_that_all_have_finished_or_took_too_long()
    {
        var handle = new ExchangeHandleWithCompletion<int>();
        int finished = 0;
        handle.PublishMessage(1, () => finished++);
        Assert.Equal(1, finished);
        Action? late = null;
        handle.SubscribeToMessage((ref int _, Action completed) => completed());
        handle.SubscribeToMessage((ref int _, Action completed) => late = completed);
        handle.PublishMessage(1, () => finished++);
        Assert.Equal(1, finished);
        late!();
        Assert.Equal(2, finished);
        handle.PublishMessage(1, () => finished++, timeoutMs: 0);
        Assert.Equal(3, finished);
        late();
        Assert.Equal(3, finished);
    }

    [Fact]
    public void Random_streams_keep_to_themselves()
    {
        RandomManager a = new(42), b = new(42);
        int[] first = [.. Enumerable.Range(0, 5).Select(_ => a.GetRange(0, 1000))];
        Rng.Shared.Value();
        Assert.Equal(first, Enumerable.Range(0, 5).Select(_ => b.GetRange(0, 1000)));
        using (new RandomSnapshotScope(a, new RandomManager.Snapshot(7)))
        {
            a.GetOnUnitSphere();
        }
        Assert.Equal(b.GetFloat(), a.GetFloat());
    }

    [Fact]
    public void Late_updates_are_made_up_for()
    {
        var publisher = new Stepped();
        var listener = new Listener();
        UpdatePublisher<DeltaTimeType>.UpdateHandle handle = publisher.SubscribeToUpdate(0.25f, DeltaTimeType.DeltaTime, listener, updateImmediately: true);
        Assert.Throws<ArgumentException>(() => publisher.SubscribeToUpdate(1, DeltaTimeType.UnscaledDeltaTime, listener));
        foreach (float delta in new[] { 0.625f, 0.125f, 0.25f, 0.125f })
        {
            publisher.Delta = delta;
            ProcessManager.ProcessSystemAction(SystemAction.Update);
        }
        Assert.Equal([0, 0.25f, 0.25f, 0.25f, 0.25f], listener.Heard);
        Assert.True(publisher.UnsubscribeFromUpdate(handle));
        Assert.False(publisher.UnsubscribeFromUpdate(handle));
    }

    [Fact]
    public void The_log_is_kept_and_written_for_those_who_report_faults()
    {
        QXLogHandler handler = new SceneObject("log").AddComponent<QXLogHandler>();
        Log.Message("hello");
        Log.Warning("careful");
        Log.Error("boom");
        m_host.RunFrame(0.1);
        Assert.Equal(["careful", "boom"], handler.LogMessages.Select(message => message.Message));
        Assert.StartsWith("Warning: careful\nError: boom\nStack trace:\n", handler.LogGetInTextFormat(), StringComparison.Ordinal);
        Assert.Contains("**Warning**: careful\n*****\n", handler.LogGetInMarkdownFormat(), StringComparison.Ordinal);
    }

    [Fact]
    public void Only_the_newest_log_files_are_kept_and_foreign_ones_left_alone()
    {
        string before = Paths.Writable;
        Paths.Writable = Directory.CreateTempSubdirectory().FullName;
        try
        {
            DirectoryInfo logs = Directory.CreateDirectory(Path.Combine(Paths.Writable, "Logs"));
            string[] old = [.. Enumerable.Range(10, 12).Select(day => $"2025-01-{day}_10-00-00.txt"), "notes.txt"];
            Array.ForEach(old, name => File.WriteAllText(Path.Combine(logs.FullName, name), ""));
            QXLogHandler handler = new SceneObject("log").AddComponent<QXLogHandler>();
            Log.Warning("careful");
            m_host.RunFrame(0.1);
            handler.LogExport();

            string[] kept = [.. logs.GetFiles().Select(file => file.Name).Order(StringComparer.Ordinal)];
            Assert.Equal(old[3..], kept.Where(old.Contains));
            Assert.Equal(old.Length - 3 + 1, kept.Length);
        }
        finally
        {
            Directory.Delete(Paths.Writable, recursive: true);
            Paths.Writable = before;
        }
    }

    private sealed class Listener : IUpdateSubscriber
    {
        public List<float> Heard { get; } = [];

        public void OnUpdate(float delta) => Heard.Add(delta);
    }

    private sealed class Stepped : UpdatePublisher<DeltaTimeType>
    {
        public float Delta { get; set; }

        protected override float GetDelta(DeltaTimeType updateType) => Delta;
    }
}
