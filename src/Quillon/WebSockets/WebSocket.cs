using System.Buffers.Binary;
using System.Text;

namespace Quillon.WebSockets;

/// <summary>
/// A client of WebSocket servers. After it has closed it may connect again. Its events come one after another, on threads of the pool.
/// </summary>
public sealed class WebSocket
{
    public const int NormalCloseResult = 1000;
    public const int AbnormalCloseResult = 1006;

    private readonly Lock m_lock = new();
    private readonly Uri m_url;
    private readonly string m_protocol;

    /// <summary>The attempt under way, and the connection that came of it. Cancelling it closes everything that belongs to it.</summary>
    private CancellationTokenSource? m_attempt;
    private AsyncStream? m_stream;

    /// <param name="url">Begins with ws:// or wss:// and has no query.</param>
    /// <param name="protocol">What the two will speak; the server has to agree.</param>
    public WebSocket(string url, string protocol)
    {
        (m_url, m_protocol) = (new Uri(url), protocol);
        if (m_url.Query.Length > 0 || m_url.Scheme is not ("ws" or "wss"))
        {
            throw new ArgumentException($"{url} is not the address of a WebSocket", nameof(url));
        }
    }

    public event Action? OnOpen;

    public event Action<CloseEventArgs>? OnClose;

    public event Action<ErrorEventArgs>? OnError;

    public event Action<MessageEventArgs>? OnMessage;

    public event Action<PingEventArgs>? OnPing;

    public event Action<PongEventArgs>? OnPong;

    public enum State { Connecting, Connected, Closing, Closed }

    public enum AddressType { IPv4, IPv6 }

    /// <summary>Milliseconds that the other side has to agree to the end of a connection.</summary>
    public static int CloseTimeout { get; set; } = 5000;

    /// <summary>Milliseconds until a connection has to be open.</summary>
    public static int ConnectTimeout { get; set; } = 10000;

    public State ConnectionState { get; private set; } = State.Closed;

    public bool IsProcessing => ConnectionState is State.Connected or State.Closing;

    /// <summary>Begins to connect; ends in <see cref="OnOpen"/> or <see cref="OnError"/>. An error unless the client is closed.</summary>
    public void Connect(AddressType addressType)
    {
        lock (m_lock)
        {
            if (ConnectionState != State.Closed)
            {
                throw new InvalidOperationException($"The connection is {ConnectionState}");
            }
            ConnectionState = State.Connecting;
            m_attempt = new CancellationTokenSource(ConnectTimeout);
            CancellationTokenSource attempt = m_attempt;
            Task.Run(() => Run(attempt, addressType));
        }
    }

    /// <summary>Ends an open connection in good order. An attempt to connect is given up without an event.</summary>
    public void Close() => BeginClosing([], NormalCloseResult, null);

    public void Close(int code, string? reason = null) => BeginClosing(ClosePayload(code, reason), code, reason);

    /// <summary>Drops the connection at once and without an event.</summary>
    public void ForceDisconnect()
    {
        if (m_attempt is { } attempt)
        {
            Clear(attempt);
        }
    }

    /// <summary>Sends a text. The callback tells whether it was written.</summary>
    public void SendText(string text, Action<bool>? callback = null) => Send(Opcode.Text, Encoding.UTF8.GetBytes(text), callback);

    public void SendBinary(byte[] data, Action<bool>? callback = null) => Send(Opcode.Binary, data, callback);

    /// <summary>Sends the beginning of a buffer, which may be used again when this returns.</summary>
    public void Send(byte[] data, int length) => Send(Opcode.Binary, data.AsSpan(0, length), null);

    public void SendPing(byte[] payload, Action<bool>? callback = null) => Send(Opcode.Ping, payload, callback);

    private static byte[] ClosePayload(int code, string? reason)
    {
        byte[] payload = [0, 0, .. Encoding.UTF8.GetBytes(reason ?? "")];
        BinaryPrimitives.WriteUInt16BigEndian(payload, (ushort)code);
        return payload;
    }

    private async Task Run(CancellationTokenSource attempt, AddressType addressType)
    {
        try
        {
            var stream = new AsyncStream(await Connector.Open(m_url, addressType == AddressType.IPv6, attempt.Token).ConfigureAwait(false));
            attempt.Token.Register(stream.Close);
            await Handshake.Run(stream, m_url.Host, m_url.AbsolutePath, m_protocol).ConfigureAwait(false);
            attempt.CancelAfter(Timeout.Infinite);
            if (Enter(attempt, State.Connecting, State.Connected, stream))
            {
                Raise(() => OnOpen?.Invoke());
                await ReadMessages(attempt, stream).ConfigureAwait(false);
            }
        }
        catch (WebSocketException failure)
        {
            Fail(attempt, failure.Error);
        }
    }

    private async Task ReadMessages(CancellationTokenSource attempt, AsyncStream stream)
    {
        var reader = new FrameReader(stream);
        while (true)
        {
            (Opcode opcode, byte[] payload) = await reader.Read().ConfigureAwait(false);
            if (m_attempt != attempt)
            {
                return;
            }
            switch (opcode)
            {
                case Opcode.Text:
                    Raise(() => OnMessage?.Invoke(new MessageEventArgs(Encoding.UTF8.GetString(payload), null)));
                    break;
                case Opcode.Binary:
                    Raise(() => OnMessage?.Invoke(new MessageEventArgs(null, payload)));
                    break;
                case Opcode.Ping:
                    // whoever does not take the answers gets no more attention
                    Task<bool> answer = stream.Write(Frame.Build(Opcode.Pong, payload));
                    Raise(() => OnPing?.Invoke(new PingEventArgs(payload)));
                    await answer.ConfigureAwait(false);
                    break;
                case Opcode.Pong:
                    Raise(() => OnPong?.Invoke(new PongEventArgs(payload)));
                    break;
                case Opcode.Close:
                    await AnswerClose(attempt, stream, payload).ConfigureAwait(false);
                    return;
                default:
                    if (ConnectionState == State.Connected)
                    {
                        Finish(attempt, AbnormalCloseResult, "Failed reading small header");
                    }
                    return;
            }
        }
    }

    /// <summary>The other side ends the connection, or agrees to its end.</summary>
    private async Task AnswerClose(CancellationTokenSource attempt, AsyncStream stream, byte[] payload)
    {
        int code = payload.Length == 0 ? NormalCloseResult : BinaryPrimitives.ReadUInt16BigEndian(payload);
        string? reason = payload.Length > 2 ? Encoding.UTF8.GetString(payload, 2, payload.Length - 2) : null;
        if (Enter(attempt, State.Connected, State.Closing, stream))
        {
            attempt.CancelAfter(CloseTimeout);
            if (!await stream.Write(Frame.Build(Opcode.Close, payload)).ConfigureAwait(false))
            {
                Raise(() => OnError?.Invoke(new ErrorEventArgs(ErrorType.CantWrite, -1, "write failed")));
            }
        }
        Finish(attempt, code, reason);
    }

    private void BeginClosing(byte[] payload, int code, string? reason)
    {
        if (m_attempt is not { } attempt)
        {
            return;
        }
        if (Enter(attempt, State.Connected, State.Closing, m_stream))
        {
            Send(Opcode.Close, payload, null);
            Task.Delay(CloseTimeout, attempt.Token).ContinueWith(_ => Finish(attempt, code, reason), TaskContinuationOptions.OnlyOnRanToCompletion);
        }
        else if (ConnectionState == State.Connecting)
        {
            Clear(attempt);
        }
    }

    private void Send(Opcode opcode, ReadOnlySpan<byte> payload, Action<bool>? callback) => _ = Write(Frame.Build(opcode, payload), callback);

    private async Task Write(byte[] frame, Action<bool>? callback)
    {
        (CancellationTokenSource? attempt, AsyncStream? stream) = (m_attempt, m_stream);
        bool written = stream is not null && await stream.Write(frame).ConfigureAwait(ConfigureAwaitOptions.ForceYielding);
        if (m_attempt != attempt)
        {
            return;
        }
        if (!written && stream is not null)
        {
            Fail(attempt!, new ErrorEventArgs(ErrorType.CantWrite, -1, "write failed"));
        }
        Raise(() => callback?.Invoke(written));
    }

    /// <summary>Goes on to the next state, unless the attempt is over or in another one.</summary>
    private bool Enter(CancellationTokenSource attempt, State from, State to, AsyncStream? stream)
    {
        lock (m_lock)
        {
            if (m_attempt != attempt || ConnectionState != from)
            {
                return false;
            }
            (ConnectionState, m_stream) = (to, stream);
            return true;
        }
    }

    private void Fail(CancellationTokenSource attempt, ErrorEventArgs error)
    {
        bool wasOpen = ConnectionState == State.Connected;
        if (!Clear(attempt))
        {
            return;
        }
        Raise(() => OnError?.Invoke(error));
        if (wasOpen)
        {
            Raise(() => OnClose?.Invoke(new CloseEventArgs(AbnormalCloseResult, error.Message)));
        }
    }

    private void Finish(CancellationTokenSource attempt, int code, string? reason)
    {
        if (Clear(attempt))
        {
            Raise(() => OnClose?.Invoke(new CloseEventArgs(code, reason)));
        }
    }

    /// <summary>Closes whatever belongs to an attempt; false when it was over already.</summary>
    private bool Clear(CancellationTokenSource attempt)
    {
        lock (m_lock)
        {
            if (m_attempt != attempt)
            {
                return false;
            }
            (m_attempt, m_stream, ConnectionState) = (null, null, State.Closed);
        }
        attempt.Cancel();
        return true;
    }

    /// <summary>What a listener fails at is its own affair.</summary>
    private void Raise(Action listeners)
    {
        try
        {
            listeners();
        }
        catch (Exception failure)
        {
            Engine.Dispatcher.AddTask(() => QXOutput.LogException(failure, this));
        }
    }
}
