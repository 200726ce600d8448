namespace Quillon.Tests;

public sealed class UpdateTests : IDisposable
{
    private readonly GameHost m_host = new();

    public UpdateTests() => ProcessManager.ForceReset();

    private enum Clock { Game, Real }

    public void Dispose() => m_host.Dispose();

    [Fact]
    public void Late_updates_are_made_up_for()
    {
        var publisher = new Stepped();
        var listener = new Listener();
        UpdatePublisher<Clock>.UpdateHandle handle = publisher.SubscribeToUpdate(0.25f, Clock.Game, listener, updateImmediately: true);
        Assert.Throws<ArgumentException>(() => publisher.SubscribeToUpdate(1, Clock.Real, listener));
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
    public void Calls_of_other_threads_are_made_in_order_in_the_next_update()
    {
        var heard = new List<string>();
        var thread = new Thread(() =>
        {
            MainThreadGenericDispatcher<int>.AddAction(number => heard.Add($"{number}"), 1);
            MainThreadGenericDispatcher<int>.AddAction(number => MainThreadGenericDispatcher<int>.AddAction(next => heard.Add($"{next}"), number + 1), 2);
            MainThreadGenericDispatcher<string, int>.AddAction((text, number) => heard.Add(text + number), "x", 4);
        });
        thread.Start();
        thread.Join();
        m_host.RunFrame(0.1);
        Assert.Empty(heard);
        ProcessManager.ProcessSystemAction(SystemAction.Update);
        Assert.Equal(["1", "3", "x4"], heard);
    }

    private sealed class Listener : IUpdateSubscriber
    {
        public List<float> Heard { get; } = [];

        public void OnUpdate(float delta) => Heard.Add(delta);
    }

    private sealed class Stepped : UpdatePublisher<Clock>
    {
        public float Delta { get; set; }

        protected override void AdvanceUpdateInfo(Clock updateType, UpdateInfo updateInfo) => updateInfo.OnUpdate(Delta);
    }
}
