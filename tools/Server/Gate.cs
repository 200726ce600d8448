using System.Collections.Concurrent;
using System.Net;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Http;

namespace Server;

/// <summary>Turns away who has no business here: web pages, other machines as long as the server is not open to them, and whoever wants more than a player can.</summary>
internal sealed class Gate(bool isOpen)
{
    /// <summary>A household has fewer games than this many connections allow.</summary>
    private const int MostConnections = 100;

    private const int MostLoginsInASecond = 5;

    /// <summary>Nor do so many people come to one house.</summary>
    private const int MostNewPlayersInAnHour = 20;

    private static readonly string[] s_ownNames = ["127.0.0.1", "localhost", "[::1]"];

    private readonly ConcurrentDictionary<IPAddress, int> m_connections = new();
    private readonly AddressLimit m_logins = new(MostLoginsInASecond, TimeSpan.FromSeconds(1)), m_newPlayers = new(MostNewPlayersInAnHour, TimeSpan.FromHours(1));

    /// <summary>Whether a request comes from a program of the server's own machine.</summary>
    public static bool IsFromHere(HttpContext context) => context.Connection.RemoteIpAddress is { } address && IPAddress.IsLoopback(address) && IsOwnName(context.Request.Host);

    /// <summary>The address by which whoever asks has come, also through a proxy that speaks for the server.</summary>
    public static string AddressOf(HttpRequest request, string scheme) =>
        $"{scheme}{(request.Headers["X-Forwarded-Proto"] == "https" ? "s" : "")}://{request.Host}";

    /// <summary>Lets an address have no more than its share of connections.</summary>
    public async Task Count(ConnectionContext connection, ConnectionDelegate serve)
    {
        if ((connection.RemoteEndPoint as IPEndPoint)?.Address is not { } address || IPAddress.IsLoopback(address))
        {
            await serve(connection);
            return;
        }
        try
        {
            if (m_connections.AddOrUpdate(address, 1, (_, count) => count + 1) <= MostConnections)
            {
                await serve(connection);
            }
        }
        finally
        {
            if (m_connections.AddOrUpdate(address, 0, (_, count) => count - 1) == 0)
            {
                m_connections.TryRemove(KeyValuePair.Create(address, 0));
            }
        }
    }

    /// <summary>Answers who is not let in, before anything else is read of the request.</summary>
    public Task Check(HttpContext context, RequestDelegate serve)
    {
        context.Response.StatusCode = IsWebPage(context.Request) || !(isOpen || IsOwnName(context.Request.Host)) ? StatusCodes.Status403Forbidden
            : context.Request.Path == GameServer.LoginPath && !m_logins.Take(context.Connection.RemoteIpAddress) ? StatusCodes.Status429TooManyRequests
            : StatusCodes.Status200OK;
        return context.Response.StatusCode == StatusCodes.Status200OK ? serve(context) : Task.CompletedTask;
    }

    /// <summary>Whether one more player may begin here from an address. It counts as one.</summary>
    public bool LetsBegin(IPAddress? address) => m_newPlayers.Take(address);

    /// <summary>
    /// The game names no origin but the server's own, and no language. A browser says where a page comes from, unless the page has reached this machine by a name of its own; which
    /// languages its user reads it always says.
    /// </summary>
    private static bool IsWebPage(HttpRequest request) =>
        request.Headers.Keys.Any(name => name.StartsWith("Sec-Fetch-", StringComparison.OrdinalIgnoreCase)) || request.Headers.AcceptLanguage.Count > 0
        || (request.Headers.Origin.ToString() is { Length: > 0 } origin && !(Uri.TryCreate(origin, UriKind.Absolute, out Uri? page) && page.Authority == request.Host.Value));

    private static bool IsOwnName(HostString host) => s_ownNames.Contains(host.Host);
}
