using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Text;

namespace Quillon.Tests.WebSockets;

/// <summary>Answers a client's request for a WebSocket, rightly or as told, and then sends whatever bytes it is given.</summary>
internal sealed class RawServer : IDisposable
{
    private readonly TcpListener m_listener = new(IPAddress.Loopback, 0);
    private TcpClient? m_client;

    public RawServer() => m_listener.Start();

    public string Url => $"ws://127.0.0.1:{((IPEndPoint)m_listener.LocalEndpoint).Port}/race";

    /// <summary>The lines of the client's request.</summary>
    public List<string> Request { get; } = [];

    private NetworkStream Stream => m_client!.GetStream();

    public void Dispose()
    {
        m_client?.Dispose();
        m_listener.Dispose();
    }

    /// <summary>Takes a client in and answers it. KEY in the answer stands for what the client expects.</summary>
    public void Accept(string answer = "HTTP/1.1 101 Switching Protocols|Upgrade: websocket|Connection: Upgrade|Sec-WebSocket-Accept: KEY|Sec-WebSocket-Protocol: chat||")
    {
        m_client?.Dispose();
        m_client = m_listener.AcceptTcpClient();
        var reader = new StreamReader(Stream, Encoding.ASCII);
        Request.Clear();
        while (reader.ReadLine() is { Length: > 0 } line)
        {
            Request.Add(line);
        }
        string key = Request.Single(line => line.StartsWith("Sec-WebSocket-Key: ", StringComparison.Ordinal))[19..];
        string expected = Convert.ToBase64String(SHA1.HashData(Encoding.ASCII.GetBytes(key + "258EAFA5-E914-47DA-95CA-C5AB0DC85B11")));
        Stream.Write(Encoding.ASCII.GetBytes(answer.Replace("KEY", expected).Replace("|", "\r\n")));
    }

    /// <summary>Sends bytes, given as hexadecimal numbers, each in a packet of its own.</summary>
    public void Send(params string[] packets)
    {
        foreach (string packet in packets)
        {
            Stream.Write(Convert.FromHexString(packet.Replace(" ", "")));
            Thread.Sleep(packets.Length > 1 ? 5 : 0);
        }
    }

    /// <summary>Reads one short frame of the client and takes its mask off.</summary>
    public string Receive()
    {
        var header = new byte[6];
        Stream.ReadExactly(header);
        var payload = new byte[header[1] & 0x7F];
        Stream.ReadExactly(payload);
        return $"{header[0]:X2} {Convert.ToHexString([.. payload.Select((value, i) => (byte)(value ^ header[2 + (i % 4)]))])}".TrimEnd();
    }

    /// <summary>Ends the connection like a pulled cable that is noticed.</summary>
    public void Drop() => m_client!.Dispose();
}
