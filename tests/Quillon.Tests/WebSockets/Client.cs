using System.Collections.Concurrent;
using Quillon.WebSockets;

namespace Quillon.Tests.WebSockets;

/// <summary>A client that writes down what happens to it.</summary>
internal sealed class Client
{
    private readonly BlockingCollection<string> m_events = [];

    public Client(string url)
    {
        Socket = new WebSocket(url, "chat");
        Socket.OnOpen += () => m_events.Add("open");
        Socket.OnClose += close => m_events.Add($"close {close.Code} {close.Reason}".TrimEnd());
        Socket.OnError += error => m_events.Add($"error {error.Type} {error.Message}");
        Socket.OnMessage += message => m_events.Add(message.Message ?? $"{message.Data!.Length} bytes");
        Socket.OnPing += ping => m_events.Add($"ping {ping.Payload.Length}");
        Socket.OnPong += pong => m_events.Add($"pong {pong.Payload.Length}");
    }

    public WebSocket Socket { get; }

    public Client Connect()
    {
        Socket.Connect(WebSocket.AddressType.IPv4);
        return this;
    }

    /// <summary>The next thing that happens, or nothing within a while.</summary>
    public string? Next(int milliseconds = 60_000) => m_events.TryTake(out string? happened, milliseconds) ? happened : null;

    public void Expect(params string[] events) => Assert.Equal(events, events.Select(_ => Next()).ToArray());
}
