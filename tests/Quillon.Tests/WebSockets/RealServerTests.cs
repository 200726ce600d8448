/*
 * Runs the client against an ASP.NET Core server on a loopback port that the system picks. xUnit
 * awaits InitializeAsync before a test and DisposeAsync after it, so no test shares a server with
 * another. Start hangs Echo behind the WebSocket middleware, and Echo returns messages and the
 * close code alike, so a test reads its own traffic back through Expect. The IPv6 test starts a
 * second server, which it can stop by itself.
 */
using System.Net;
using System.Net.NetworkInformation;
using System.Net.WebSockets;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using Microsoft.Extensions.Logging;

namespace Quillon.Tests.WebSockets;

/// <summary>The client against the platform's own server, which sends back what it gets.</summary>
public sealed class RealServerTests : IAsyncLifetime
{
    private WebApplication m_server = null!;

    public async ValueTask InitializeAsync() => m_server = await Start("127.0.0.1");

    public async ValueTask DisposeAsync() => await m_server.DisposeAsync();

    [Fact]
    public void Messages_of_all_lengths_come_back()
    {
        // The server was started on port 0, and Urls names the port it really got once StartAsync
        // has finished.
        Client client = new Client(m_server.Urls.Single().Replace("http", "ws")).Connect();
        client.Expect("open");
        client.Socket.SendText("hi");
        client.Expect("hi");
        // 125 is the last length that fits into the second header byte, 126 to 65535 take two more
        // bytes and 65536 takes eight.
        foreach (int length in (int[])[0, 1, 125, 126, 65535, 65536, 1000000])
        {
            // The array is five bytes longer than the message, so a client that ignored the length
            // would get a wrong count back.
            client.Socket.Send(new byte[length + 5], length);
            client.Expect($"{length} bytes");
        }
        for (int i = 0; i < 500; i++)
        {
            client.Socket.SendText($"{i}");
        }
        client.Expect([.. Enumerable.Range(0, 500).Select(i => $"{i}")]);
        client.Socket.Close(4001, "done");
        client.Expect("close 4001 done");
    }

    [Fact]
    public async Task A_server_at_an_IPv6_address_is_reached_and_one_that_is_gone_there_is_missed()
    {
        Assert.SkipUnless(NetworkInterface.GetAllNetworkInterfaces().Any(one => one.GetIPProperties().UnicastAddresses.Any(own => own.Address.Equals(IPAddress.IPv6Loopback))), "This machine has no IPv6.");
        await using WebApplication server = await Start("[::1]");
        string url = server.Urls.Single().Replace("http", "ws");
        Client client = new Client(url).Connect();
        client.Expect("open");
        client.Socket.Close(4001, "done");
        client.Expect("close 4001 done");
        await server.StopAsync(TestContext.Current.CancellationToken);
        // The port is the one that has just worked, so only the stopped server can be the cause of
        // the error.
        Assert.StartsWith("error InitialConnect", new Client(url).Connect().Next(), StringComparison.Ordinal);
    }

    private static async Task<WebApplication> Start(string address)
    {
        WebApplicationBuilder builder = WebApplication.CreateSlimBuilder();
        builder.Logging.ClearProviders();
        builder.WebHost.UseUrls($"http://{address}:0");
        WebApplication server = builder.Build();
        server.UseWebSockets();
        server.Run(Echo);
        await server.StartAsync();
        return server;
    }

    private static async Task Echo(HttpContext context)
    {
        using WebSocket socket = await context.WebSockets.AcceptWebSocketAsync("chat");
        var buffer = new byte[4096];
        while (true)
        {
            WebSocketReceiveResult received = await socket.ReceiveAsync(buffer, default);
            if (received.MessageType == WebSocketMessageType.Close)
            {
                await socket.CloseAsync(received.CloseStatus!.Value, received.CloseStatusDescription, default);
                return;
            }
            // Handing EndOfMessage on keeps the borders of messages. One of 65536 bytes needs at
            // least 16 reads of 4096 and returns in as many frames, which the client must join.
            await socket.SendAsync(buffer.AsMemory(0, received.Count), received.MessageType, received.EndOfMessage, default);
        }
    }
}
