using System.Net.WebSockets;
using Protocol;

namespace Server.Races;

/// <summary>One game's connection to the race server.</summary>
internal sealed class Link(WebSocket socket, Weather weather, long began)
{
    public WebSocket Socket => socket;

    /// <summary>The race clock when it came.</summary>
    public long Began => began;

    /// <summary>Set when the connection is no more.</summary>
    public bool IsGone { get; set; }

    public Way ToGame { get; } = new(weather);

    public Way FromGame { get; } = new(weather);

    /// <summary>Set once the connection is to end: with this code, after all that is under way.</summary>
    public RaceServerAPI.CloseCode? Ending { get; set; }

    /// <summary>Sends a message. An update may get lost on the way, if the weather is bad.</summary>
    public void Send(EncodableMessage message, long now, bool isUpdate = false) => ToGame.Send(Frame(message), now, isUpdate);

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
