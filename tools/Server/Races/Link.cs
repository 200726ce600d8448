using System.Net.WebSockets;
using System.Threading.Channels;
using Protocol;

namespace Server.Races;

/// <summary>One game's connection to the race server. Its messages are read and sent beside the races, so that no game can keep the others waiting.</summary>
internal sealed class Link(WebSocket socket, Weather weather, long began)
{
    /// <summary>Messages that a game may send at once, and in each second. A race takes some thirty. Long ones count for several.</summary>
    private const int MostAtOnce = 2000, MostInASecond = 400, UsualLength = 256;

    /// <summary>Messages that wait for a game that does not read. Twenty come in a second.</summary>
    private const int MostUnread = 500;

    /// <summary>The time that a game has to close its side, too.</summary>
    private static readonly TimeSpan s_farewell = TimeSpan.FromSeconds(5);

    private readonly Channel<byte[]> m_unread = Channel.CreateBounded<byte[]>(MostUnread);
    private readonly TaskCompletionSource m_gone = new(TaskCreationOptions.RunContinuationsAsynchronously);
    private long m_heard;

    /// <summary>The race clock when it came.</summary>
    public long Began => began;

    /// <summary>Whether the connection is no more, and all that the game has said is heard.</summary>
    public bool IsGone
    {
        get
        {
            lock (FromGame)
            {
                return m_gone.Task.IsCompleted && FromGame.IsEmpty;
            }
        }
    }

    public Way ToGame { get; } = new(weather);

    public Way FromGame { get; } = new(weather);

    /// <summary>Set once the connection is to end: with this code, after all that is under way.</summary>
    public RaceServerAPI.CloseCode? Ending { get; set; }

    /// <summary>Sends a message. An update may get lost on the way, if the weather is bad.</summary>
    public void Send(EncodableMessage message, long now, bool isUpdate = false) => ToGame.Send(Frame(message), now, isUpdate);

    /// <summary>Hands on what has come through by now. A game that does not read loses its connection.</summary>
    public void Deliver(long now)
    {
        while (ToGame.Receive(now) is { } message)
        {
            if (!m_unread.Writer.TryWrite(message))
            {
                Abort();
            }
        }
        if (Ending is not null && ToGame.IsEmpty)
        {
            m_unread.Writer.TryComplete();
        }
    }

    /// <summary>Pulls the cable.</summary>
    public void Abort()
    {
        m_unread.Writer.TryComplete();
        socket.Abort();
    }

    /// <summary>Serves the connection until it ends.</summary>
    /// <param name="now">Tells the race clock.</param>
    /// <param name="end">Comes when the server ends.</param>
    public async Task Serve(Func<long> now, CancellationToken end)
    {
        Task sending = Write(end);
        try
        {
            var buffer = new byte[64 * 1024];
            while (await socket.ReceiveAsync(buffer.AsMemory(), end) is { MessageType: WebSocketMessageType.Binary, EndOfMessage: true } received)
            {
                long time = now();
                m_heard += 1 + (received.Count / UsualLength);
                if (m_heard > MostAtOnce + ((time - began) * MostInASecond / 1000))
                {
                    Abort();
                    break;
                }
                lock (FromGame)
                {
                    FromGame.Send(buffer[..received.Count], time, isUpdate: buffer[0] == RaceServerAPI.RunningClientUpdate.ID);
                }
            }
        }
        catch (Exception failure) when (failure is WebSocketException or OperationCanceledException)
        {
            // the game is gone, or this server ends
        }
        m_unread.Writer.TryComplete();
        m_gone.SetResult();
        await sending;
    }

    /// <summary>The next message that has come through by now, or null.</summary>
    public byte[]? Hear(long now)
    {
        lock (FromGame)
        {
            return FromGame.Receive(now);
        }
    }

    private async Task Write(CancellationToken end)
    {
        try
        {
            await foreach (byte[] message in m_unread.Reader.ReadAllAsync(end))
            {
                await socket.SendAsync(message, WebSocketMessageType.Binary, true, end);
            }
            if (socket.State is WebSocketState.Open or WebSocketState.CloseReceived)
            {
                await socket.CloseOutputAsync((WebSocketCloseStatus?)Ending ?? WebSocketCloseStatus.NormalClosure, null, end);
                await Task.WhenAny(m_gone.Task, Task.Delay(s_farewell, end));
                socket.Abort();
            }
        }
        catch (Exception failure) when (failure is WebSocketException or OperationCanceledException or ObjectDisposedException)
        {
            // nobody reads any more
        }
    }

    /// <summary>A message as it travels: its number, then its body.</summary>
    private static byte[] Frame(EncodableMessage message)
    {
        var frame = new byte[NetworkBuffer.varInt32Length(message.MessageId) + message.encodedLength()];
        var buffer = new NetworkBuffer(frame);
        buffer.writeInt32(message.MessageId);
        message.encode(ref buffer);
        return frame;
    }
}
