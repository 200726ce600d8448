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

    public async ValueTask InitializeAsync()
    {
        WebApplicationBuilder builder = WebApplication.CreateSlimBuilder();
        builder.Logging.ClearProviders();
        builder.WebHost.UseUrls("http://127.0.0.1:0");
        m_server = builder.Build();
        m_server.UseWebSockets();
        m_server.Run(Echo);
        await m_server.StartAsync();
    }

    public async ValueTask DisposeAsync() => await m_server.DisposeAsync();

    [Fact]
    public void Messages_of_all_lengths_come_back()
    {
        Client client = new Client(m_server.Urls.Single().Replace("http", "ws")).Connect();
        client.Expect("open");
        client.Socket.SendText("hi");
        client.Expect("hi");
        foreach (int length in (int[])[0, 1, 125, 126, 65535, 65536, 1000000])
        {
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
            await socket.SendAsync(buffer.AsMemory(0, received.Count), received.MessageType, received.EndOfMessage, default);
        }
    }
}
