/*
 * Checks message exchanges: who hears a message, how subscribers pass on changed arguments, and
 * when a publisher learns that its subscribers are done. Subscribers append to a local list or
 * raise a counter, and the expected list fixes both who was called and in which order. The host
 * supplies frames for timeouts, and m_heard collects the logged lines that the tests compare. The
 * test framework builds a new instance for each test, so both start afresh.
 */
namespace Quillon.Tests;

public sealed class MessageTests : IDisposable
{
    private readonly GameHost m_host = new();
    private readonly Heard m_heard = new();

    /// <summary>
    /// The field initialisers run before this body, so the host already exists when the static
    /// process state is reset.
    /// </summary>
    public MessageTests() => ProcessManager.ForceReset();

    public void Dispose()
    {
        m_host.Dispose();
        m_heard.Dispose();
    }

    [Fact]
    public void Messages_reach_those_who_listen_to_all_values_or_to_this_one()
    {
        var exchange = new MessageExchangeBoundCallbackArg<string>();
        var heard = new List<string>();
        exchange.SubscribeToMessage("click", () => heard.Add("none"));
        exchange.SubscribeToMessage("click", (ref int button) => heard.Add($"all {button}"));
        SubscribeHandleBoundCallbackArg<int> two = exchange.SubscribeToMessage("click", 2, (ref int button) => heard.Add($"two {button}"));
        exchange.PublishMessage("click", 1);
        exchange.PublishMessage("click", 2);
        // Bound reaches only those who subscribed to this very value, so "all 2" does not appear
        // again.
        exchange.PublishMessage("click", 2, MessageBroadcastType.Bound);
        // Without an argument only the subscriber that takes none is called.
        exchange.PublishMessage("click");
        exchange.PublishMessage("press", 2);
        Assert.True(exchange.UnsubscribeFromMessage("click", two));
        exchange.PublishMessage("click", 2, MessageBroadcastType.Bound);
        Assert.Equal(["all 1", "all 2", "two 2", "two 2", "none"], heard);

        // The handle is taken before the shutdown and is invalid after it: publishing through it
        // does nothing, while subscribing logs a line.
        ExchangeHandle old = exchange.GetExchangeHandle("click");
        ProcessManager.ProcessSystemAction(SystemAction.Shutdown);
        old.PublishMessage();
        Assert.Equal(5, heard.Count);
        old.SubscribeToMessage(() => { });
        Assert.StartsWith("Subscribing from an invalid exchange handle", Assert.Single(m_heard.Lines), StringComparison.Ordinal);
    }

    [Fact]
    public void Subscribers_change_the_arguments_for_each_other()
    {
        var exchange = new MessageExchange<Box>();
        var heard = new List<int>();
        // Declared before it is assigned, because the lambda names itself when it unsubscribes.
        MessageCallback<int, string> add = null!;
        add = (ref int number, ref string _) =>
        {
            heard.Add(number++);
            exchange.UnsubscribeFromMessage(new Box(1), add);
        };
        exchange.SubscribeToMessage(new Box(1), add);
        exchange.SubscribeToMessage(new Box(1), (ref int number, ref string _) => heard.Add(-number));
        exchange.SubscribeToMessage(new Box(1), (ref int number, ref string _) => heard.Add(number));
        (int start, string text) = (5, "");
        exchange.PublishMessage(new Box(1), ref start, ref text);
        exchange.PublishMessage(new Box(2), ref start, ref text);
        exchange.PublishMessage(new Box(1), ref start);
        // The first subscriber hears 5, raises the number to 6 and leaves in the midst of
        // publishing. The one after it is then passed over, so -6 is missing, and the third hears
        // 6. The other two messages differ in key or in number of arguments and reach nobody.
        Assert.Equal([5, 6], heard);
        Assert.Equal(6, start);
    }

    [Fact]
    public void Messages_are_told_apart_by_what_they_carry()
    {
        var exchange = new MessageExchangeStruct();
        var heard = new List<object>();
        exchange.SubscribeToMessage((ref int number) => heard.Add(number));
        exchange.SubscribeToMessage((ref char letter) => heard.Add(letter));
        exchange.PublishMessage('x');
        // No value is given, so the int subscriber receives the default, 0.
        exchange.PublishMessage<int>();
        Assert.Equal(['x', 0], heard);
    }

    [Fact]
    public void A_publisher_hears_once_that_all_have_finished_or_took_too_long()
    {
        var exchange = new MessageExchangeWithCompletion<string>(includeDebugInformation: true);
        int finished = 0, argument = 1;
        // With no subscribers there is nothing to wait for, so the callback runs within the call.
        exchange.PublishMessage("save", ref argument, () => finished++);
        Assert.Equal(1, finished);
        Action? late = null;
        exchange.SubscribeToMessage("save", (ref int _, Action completed) => completed());
        exchange.SubscribeToMessage("save", (ref int _, Action completed) => late = completed);
        exchange.PublishMessage("save", ref argument, () => finished++);
        Assert.Equal(1, finished);
        late!();
        Assert.Equal(2, finished);
        // A timeout of 0 ends the waiting within the call and logs a line; calling late afterwards
        // must not count a second time.
        exchange.PublishMessage("save", ref argument, () => finished++, timeoutMs: 0);
        Assert.Equal(3, finished);
        Assert.StartsWith("Not finished in time", Assert.Single(m_heard.Lines), StringComparison.Ordinal);
        late();
        Assert.Equal(3, finished);

        exchange.PublishMessage("save", ref argument, () => finished++, timeoutMs: 1);
        // Both real time and frames pass here until the timeout is noticed; the loop ends only
        // through the callback.
        while (finished == 3)
        {
            Thread.Sleep(1);
            m_host.RunFrame(0.1);
        }
        Assert.Equal(4, finished);
    }

    /// <summary>An object that equals others of its number.</summary>
    private sealed record Box(int Number);
}
