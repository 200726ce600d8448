using System.Collections.Concurrent;
using System.Diagnostics;
using System.Net.WebSockets;
using Corvane.Data;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using Microsoft.Extensions.Logging;
using Protocol;
using RaceServerAPI;

namespace Peers;

/// <summary>A small race server for two games on this machine. It makes the way to them and back as bad as it is told.</summary>
public sealed class RaceServer : IAsyncDisposable
{
    /// <summary>The race clock has nothing to do with anyone's own.</summary>
    private const long ClockOffset = 7_000_000;

    /// <summary>Milliseconds from which on a round of work counts as a stall of this machine.</summary>
    private const int Stall = 30;

    private readonly WebApplication m_application;
    private readonly ConcurrentDictionary<Link, byte> m_links = new();
    private readonly CancellationTokenSource m_end = new();
    private readonly Stopwatch m_clock = Stopwatch.StartNew();
    private readonly Weather m_weather;
    private readonly Room m_room;
    private Task m_work = Task.CompletedTask;

    public RaceServer(string track, int raceSeconds, Weather weather)
    {
        GameDefinitionsLoader.Load(ClientDataApi.GameDefinitions.decode(File.ReadAllBytes(Path.Combine(Paths.Shipped, ShippedData.GameDefinitions))));
        (m_weather, m_room, Race) = (weather, new Room(() => Url), new Race(track, raceSeconds, weather.Rubbish));
        WebApplicationBuilder builder = WebApplication.CreateSlimBuilder();
        builder.Logging.ClearProviders();
        builder.WebHost.UseUrls("http://127.0.0.1:0");
        m_application = builder.Build();
        m_application.UseWebSockets();
        m_application.Run(Accept);
    }

    public Race Race { get; }

    /// <summary>When this machine was too slow for the race to mean much, by the race clock.</summary>
    public ConcurrentBag<long> Stalls { get; } = [];

    public string Url => m_application.Urls.Single().Replace("http", "ws") + "/race";

    private long Now => m_clock.ElapsedMilliseconds + ClockOffset;

    public async Task Start()
    {
        await m_application.StartAsync();
        m_work = Task.Run(Work);
    }

    /// <summary>Pulls every game's cable.</summary>
    public void DropAll()
    {
        foreach (Link link in m_links.Keys)
        {
            link.Socket.Abort();
        }
    }

    public async ValueTask DisposeAsync()
    {
        await m_end.CancelAsync();
        await m_work;
        await m_application.DisposeAsync();
    }

    private async Task Accept(HttpContext context)
    {
        using WebSocket socket = await context.WebSockets.AcceptWebSocketAsync("chat");
        var link = new Link(socket, m_weather);
        m_links[link] = 0;
        var buffer = new byte[64 * 1024];
        try
        {
            while (await socket.ReceiveAsync(buffer.AsMemory(), m_end.Token) is { MessageType: WebSocketMessageType.Binary } received)
            {
                lock (link)
                {
                    link.FromGame.Send(buffer[..received.Count], Now, isUpdate: buffer[0] == RunningClientUpdate.ID);
                }
            }
            await socket.CloseOutputAsync(WebSocketCloseStatus.NormalClosure, null, m_end.Token);
        }
        catch (Exception failure) when (failure is WebSocketException or OperationCanceledException)
        {
            // the game is gone, or this server ends
        }
        m_links.TryRemove(link, out _);
    }

    /// <summary>The race itself runs here, one thing after the other.</summary>
    private async Task Work()
    {
        for (long last = Now; !m_end.IsCancellationRequested; last = Now)
        {
            foreach (Link link in m_links.Keys)
            {
                while (Arrived(link) is { } message)
                {
                    var buffer = new NetworkBuffer(message);
                    int id = buffer.readVarInt32();
                    Race.Handle(link, id, ref buffer, Now);
                    m_room.Handle(link, id, ref buffer, Now);
                }
            }
            Race.Update(Now);
            foreach (Link link in m_links.Keys)
            {
                await Deliver(link);
            }
            await Task.Delay(1);
            if (Now - last > Stall)
            {
                Stalls.Add(Now);
            }
        }
    }

    private byte[]? Arrived(Link link)
    {
        lock (link)
        {
            return link.FromGame.Receive(Now);
        }
    }

    private async Task Deliver(Link link)
    {
        try
        {
            while (link.ToGame.Receive(Now) is { } message)
            {
                await link.Socket.SendAsync(message, WebSocketMessageType.Binary, true, m_end.Token);
            }
            if (Race.IsOver && link.ToGame.IsEmpty && link.Socket.State == WebSocketState.Open)
            {
                await link.Socket.CloseOutputAsync((WebSocketCloseStatus)CloseCode.Finished, null, m_end.Token);
            }
        }
        catch (Exception failure) when (failure is WebSocketException or OperationCanceledException or ObjectDisposedException)
        {
            m_links.TryRemove(link, out _);
        }
    }
}
