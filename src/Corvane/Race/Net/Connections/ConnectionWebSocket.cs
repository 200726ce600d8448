using Protocol;
using Quillon.WebSockets;
using Dispatcher = Engine.Dispatcher;

namespace Corvane.Race.Net;

/// <summary>The way to a real race server, or to its lobbies. What the socket says on threads of its own comes to the game at the end of the frame.</summary>
public sealed class ConnectionWebSocket(string url) : ConnectionBase
{
    private const string Subprotocol = "chat";
    private const string NoSocket = "Websocket is null.";

    private WebSocket? m_webSocket;
    private byte[] m_encodingByteBuffer = new byte[256 * 1024];

    public override bool RequiresRaceRewardFlow => true;

    /// <summary>Whether the server runs on the player's own machine, so that both sleep at the same time.</summary>
    public bool IsToThisMachine => Uri.TryCreate(url, UriKind.Absolute, out Uri? address) && address.IsLoopback;

    /// <summary>Drops the connection, to see what the game makes of it.</summary>
    public void TestDisconnection() => DoForceDisconnect();

    /// <summary>An address that is none leaves the connection without a socket; connecting then fails.</summary>
    protected override void DoInitialise()
    {
        m_webSocket?.ForceDisconnect();
        try
        {
            m_webSocket = new WebSocket(url, Subprotocol);
        }
        catch (Exception failure) when (failure is ArgumentException or UriFormatException)
        {
            m_webSocket = null;
            return;
        }
        m_webSocket.OnOpen += () => Dispatcher.AddTask(HandleConnected);
        m_webSocket.OnClose += close => Dispatcher.AddTask(() => HandleDisconnected(close.Code, close.Reason));
        m_webSocket.OnError += error => Dispatcher.AddTask(() => HandleError(error.ErrorCode, error.Message));
        m_webSocket.OnPong += pong => Dispatcher.AddTask(() => HandlePong(pong.Payload));
        m_webSocket.OnMessage += message =>
        {
            if (message.Data is { } data)
            {
                Dispatcher.AddTask(() => HandleMessage(data));
            }
        };
    }

    protected override void DoConnect() => Use(socket => socket.Connect(WebSocket.AddressType.IPv4));

    protected override void DoSendPing(byte[] payload) => Use(socket => socket.SendPing(payload));

    protected override void DoClose(int code, string reason) => Use(socket => socket.Close(code));

    protected override void DoForceDisconnect() => Use(socket => socket.ForceDisconnect());

    /// <summary>A frame is the message's number and its body.</summary>
    protected override void DoSendMessage(EncodableMessage message, Action? callback)
    {
        if (m_webSocket is null)
        {
            HandleError(-1, NoSocket);
            return;
        }
        int length = NetworkBuffer.varInt32Length(message.MessageId) + message.encodedLength();
        if (length > m_encodingByteBuffer.Length)
        {
            QXOutput.LogError($"EncodingByteBuffer in ConnectionWebSocket starts too small.  Increasing to {length}");
            m_encodingByteBuffer = new byte[length];
        }
        var buffer = new NetworkBuffer(m_encodingByteBuffer, 0, length);
        buffer.writeVarInt32(message.MessageId);
        message.encode(ref buffer);
        m_webSocket.Send(m_encodingByteBuffer, length);
        callback?.Invoke();
    }

    private void Use(Action<WebSocket> action)
    {
        if (m_webSocket is { } socket)
        {
            action(socket);
        }
        else
        {
            HandleError(-1, NoSocket);
        }
    }
}
