/*
 * Checks how the client reads frames, judges the answer to its request, and ends or renews a
 * connection, with RawServer supplying the exact bytes. RawServer works on the test's own thread
 * and Accept blocks until a request is there, so Connect has to come first and must not wait for
 * the answer. Open does both and uses up the "open" event, after which Expect names what the
 * client should report next. RawServer holds one connection at a time: a further Accept drops the
 * one before.
 */
using Quillon.WebSockets;

namespace Quillon.Tests.WebSockets;

/// <summary>The client against a server that sends exactly what each test says.</summary>
public sealed class WebSocketTests : IDisposable
{
    private readonly RawServer m_server = new();

    public void Dispose() => m_server.Dispose();

    /// <summary>
    /// The first byte holds the final flag and the opcode: 81 is a whole text, 01 a text to be
    /// continued, 80 its last part. The second holds the mask flag and the length, where 7E and 7F
    /// announce a length of two or eight bytes. In the masked row 49 xor 01 gives 48, the "H".
    /// </summary>
    [Theory]
    [InlineData("81 05 48656C6C6F", "Hello")]
    [InlineData("81 85 01020304 49676F686E", "Hello")]
    [InlineData("82 00", "0 bytes")]
    [InlineData("82 7E 0003 010203", "3 bytes")]
    [InlineData("82 7F 0000000000000003 010203", "3 bytes")]
    [InlineData("82 FF 0000000000000003 01020304 010203", "3 bytes")]
    [InlineData("01 03 616263 80 03 646566", "abcdef")]
    [InlineData("02 01 61 00 01 62 80 01 63", "3 bytes")]
    [InlineData("01 00 00 00 80 01 63", "c")]
    public void Messages_arrive_however_they_are_cut(string bytes, string expected)
    {
        Client client = Open();
        m_server.Send(bytes);
        client.Expect(expected);
        // The same bytes go out again, one to a packet: "82 00" becomes "82" and "00". The client
        // must then pick up in the middle of a header, a length or a mask.
        m_server.Send([.. bytes.Replace(" ", "").Chunk(2).Select(digits => new string(digits))]);
        client.Expect(expected);
    }

    /// <summary>
    /// C1 has a reserved bit set, 88 01 has a body too short for a two-byte code, and 09 is a ping
    /// without the final flag. The last two rows are a length with its top bit set and one of
    /// 5,242,880 bytes, refused before any payload comes.
    /// </summary>
    [Theory]
    [InlineData("C1 00", "reservd bits set")]
    [InlineData("83 00", "invalid opcode")]
    [InlineData("88 01 00", "invalid close message")]
    [InlineData("88 7E 0001 00", "invalid close message")]
    [InlineData("09 00", "invalid message")]
    [InlineData("80 00", "continuation sent with no first part")]
    [InlineData("82 7F 8000000000000000", "payload too large")]
    [InlineData("82 7F 0000000000500000", "payload too large")]
    public void Wrong_frames_end_the_connection(string bytes, string problem)
    {
        Client client = Open();
        m_server.Send(bytes);
        client.Expect($"error BadFrame {problem}", $"close 1006 {problem}");
        Assert.Equal(WebSocket.State.Closed, client.Socket.ConnectionState);
    }

    [Fact]
    public void Pings_are_answered_also_between_the_parts_of_a_message()
    {
        Client client = Open();
        m_server.Send("01 01 61 89 02 0102 80 01 62");
        // The ping is reported first, since the text is complete only with its second part.
        client.Expect("ping 2", "ab");
        // The pong has to carry the payload of the ping, here 0102.
        Assert.Equal("8A 0102", m_server.Receive());
        client.Socket.SendPing([1, 2, 3]);
        Assert.Equal("89 010203", m_server.Receive());
        m_server.Send("8A 03 010203");
        client.Expect("pong 3");
    }

    /// <summary>
    /// Accept turns "|" into line ends. The last row has the right key and fails only because the
    /// protocol that was asked for is not confirmed.
    /// </summary>
    [Theory]
    [InlineData("HTTP/1.1 200 OK||", "NotSupported Not supported")]
    [InlineData("HTTP/1.0 101 Fine||", "BadHTTPStatus not HTTP/1.1")]
    [InlineData("HTTP/1.1 101 Fine||", "BadHTTPHeader invalid connection")]
    [InlineData("HTTP/1.1 101 Fine|nonsense||", "BadHTTPHeader missing colon")]
    [InlineData("HTTP/1.1 101 Fine|Upgrade: websocket|Connection: Upgrade|Sec-WebSocket-Accept: x||", "BadHTTPHeader invalid sec-websocket-accept")]
    [InlineData("HTTP/1.1 101 Fine|Upgrade: websocket|Connection: Upgrade|Sec-WebSocket-Accept: KEY||", "BadHTTPHeader invalid sec-websocket-protocol")]
    public void Wrong_answers_to_the_request_are_refused(string answer, string error)
    {
        Client client = new Client(m_server.Url).Connect();
        m_server.Accept(answer);
        client.Expect($"error {error}");
        // A refused request brings the error alone, with no close event after it.
        Assert.Null(client.Next(50));
    }

    [Fact]
    public void An_answer_without_end_is_refused()
    {
        Client client = new Client(m_server.Url).Connect();
        // Neither answer ever ends: the first has no line break in its status line, the second no
        // blank line after 200 headers. The client has to stop by its own limits.
        m_server.Accept("HTTP/1.1 101 " + new string('x', 10000));
        client.Expect("error BadHTTPStatus null status");
        client.Connect();
        m_server.Accept("HTTP/1.1 101 Fine|" + string.Concat(Enumerable.Repeat("a: b|", 200)));
        client.Expect("error BadHTTPHeader too many headers");
    }

    [Fact]
    public void A_client_can_connect_again_after_every_kind_of_end()
    {
        Client client = Open();
        // 03E8 is 1000. The server closes first here, and the client must answer with the same
        // code.
        m_server.Send("88 02 03E8");
        client.Expect("close 1000");
        Assert.Equal("88 03E8", m_server.Receive());

        Open(client).Socket.Close(4015, "bye");
        // 0FAF is 4015 and 627965 is "bye". The client reports the close only after the server has
        // sent the same back.
        Assert.Equal("88 0FAF627965", m_server.Receive());
        m_server.Send("88 05 0FAF627965");
        client.Expect("close 4015 bye");

        Open(client);
        m_server.Drop();
        client.Expect("close 1006 Failed reading small header");

        Open(client).Socket.ForceDisconnect();
        // ForceDisconnect ends the connection without any event, unlike the three ends above.
        Assert.Null(client.Next(50));
        Open(client);
    }

    [Fact]
    public void Silence_is_not_waited_for_without_end()
    {
        (int connect, int close) = (WebSocket.ConnectTimeout, WebSocket.CloseTimeout);
        // The timeouts are static and would shorten the waits of other tests if they were not put
        // back, even after a failure.
        try
        {
            // The listener lets the system complete the TCP connection, so the client gets as far
            // as waiting for an answer.
            using var silent = new RawServer();     // never takes the request
            WebSocket.ConnectTimeout = 1000;
            new Client(silent.Url).Connect().Expect("error BadHTTPStatus null status");

            (WebSocket.ConnectTimeout, WebSocket.CloseTimeout) = (connect, 100);
            Client client = Open();
            // The server never answers this close, so the event can come only from CloseTimeout
            // running out.
            client.Socket.Close();
            client.Expect("close 1000");
        }
        finally
        {
            (WebSocket.ConnectTimeout, WebSocket.CloseTimeout) = (connect, close);
        }
    }

    [Fact]
    public void Giving_up_while_connecting_leaves_no_trace()
    {
        Client client = new Client(m_server.Url).Connect();
        // Nobody has accepted the client yet. Close must take effect at once, and the attempt must
        // not report an error or an opening later.
        client.Socket.Close();
        Assert.Equal(WebSocket.State.Closed, client.Socket.ConnectionState);
        Assert.Null(client.Next(50));
    }

    private Client Open(Client? client = null)
    {
        client = (client ?? new Client(m_server.Url)).Connect();
        m_server.Accept();
        client.Expect("open");
        return client;
    }
}
