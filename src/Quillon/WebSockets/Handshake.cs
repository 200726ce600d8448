using System.Security.Cryptography;
using System.Text;

namespace Quillon.WebSockets;

/// <summary>Asks a web server to go on as a WebSocket, and checks its answer.</summary>
internal static class Handshake
{
    private const string Magic = "258EAFA5-E914-47DA-95CA-C5AB0DC85B11";

    /// <summary>A server that never ends its head must not keep the game waiting.</summary>
    private const int MostHeaders = 100;

    public static async Task Run(AsyncStream stream, string host, string path, string protocol)
    {
        string key = Convert.ToBase64String(RandomNumberGenerator.GetBytes(16));
        string request = $"""
            GET {path} HTTP/1.1
            Host: {host}
            Upgrade: websocket
            Connection: Upgrade
            Sec-WebSocket-Key: {key}
            Origin: http://{host}
            Sec-WebSocket-Protocol: {protocol}
            Sec-WebSocket-Version: 13


            """;
        if (!await stream.Write(Encoding.ASCII.GetBytes(request.ReplaceLineEndings("\r\n"))).ConfigureAwait(false))
        {
            throw new WebSocketException(ErrorType.HandshakeWrite, "handshake write failed");
        }
        CheckStatus(await stream.ReadLine().ConfigureAwait(false));
        Dictionary<string, string> headers = await ReadHeaders(stream).ConfigureAwait(false);
        string expectedKey = Convert.ToBase64String(SHA1.HashData(Encoding.ASCII.GetBytes(key + Magic)));
        Check("connection", value => value.ToLowerInvariant() == "upgrade");
        Check("upgrade", value => value.ToLowerInvariant() == "websocket");
        Check("sec-websocket-accept", value => value == expectedKey);
        Check("sec-websocket-protocol", value => value == protocol);

        void Check(string name, Func<string, bool> isRight)
        {
            if (!headers.TryGetValue(name, out string? value) || !isRight(value))
            {
                throw new WebSocketException(ErrorType.BadHTTPHeader, $"invalid {name}");
            }
        }
    }

    private static void CheckStatus(string? line)
    {
        string[] parts = line?.Split(' ') ?? [];
        string? problem = line is null ? "null status" : parts.Length < 2 ? "parts length too small" : parts[0] != "HTTP/1.1" ? "not HTTP/1.1" : null;
        if (problem is not null)
        {
            throw new WebSocketException(ErrorType.BadHTTPStatus, problem);
        }
        if (parts[1] != "101")
        {
            throw new WebSocketException(ErrorType.NotSupported, "Not supported");
        }
    }

    private static async Task<Dictionary<string, string>> ReadHeaders(AsyncStream stream)
    {
        var headers = new Dictionary<string, string>();
        for (int i = 0; i < MostHeaders; i++)
        {
            string? line = await stream.ReadLine().ConfigureAwait(false);
            if (line?.Length == 0)
            {
                return headers;
            }
            int colon = line?.IndexOf(':') ?? 0;
            if (colon <= 0 || line is null)
            {
                throw new WebSocketException(ErrorType.BadHTTPHeader, line is null ? "missing header" : colon < 0 ? "missing colon" : "missing key");
            }
            (string key, string value) = (line[..colon].ToLowerInvariant(), line[(colon + 1)..].Trim());
            headers[key] = headers.TryGetValue(key, out string? earlier) ? $"{earlier}, {value}" : value;
        }
        throw new WebSocketException(ErrorType.BadHTTPHeader, "too many headers");
    }
}
