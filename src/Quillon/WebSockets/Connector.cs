using System.Net.Security;
using System.Net.Sockets;
using System.Security.Authentication;

namespace Quillon.WebSockets;

/// <summary>Opens the way to a server, through TLS for secure addresses.</summary>
internal static class Connector
{
    public static async Task<Stream> Open(Uri url, bool useIPv6, CancellationToken patience)
    {
        Stream stream;
        useIPv6 |= url.HostNameType == UriHostNameType.IPv6;
        try
        {
            stream = await OpenSocket(url, useIPv6, patience).ConfigureAwait(false);
        }
        catch (SocketException failure) when (!useIPv6
            && failure.SocketErrorCode is SocketError.AccessDenied or SocketError.AddressFamilyNotSupported or SocketError.NetworkUnreachable or SocketError.NoData)
        {
            return await Open(url, useIPv6: true, patience).ConfigureAwait(false);
        }
        catch (Exception failure)
        {
            throw new WebSocketException(ErrorType.InitialConnect, failure.Message, failure is SocketException socket ? (int)socket.SocketErrorCode : -1);
        }
        return url.Scheme == "wss" ? await Secure(stream, url.Host, patience).ConfigureAwait(false) : stream;
    }

    private static async Task<Stream> OpenSocket(Uri url, bool useIPv6, CancellationToken patience)
    {
        var socket = new Socket(useIPv6 ? AddressFamily.InterNetworkV6 : AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
        try
        {
            await socket.ConnectAsync(url.Host, url.Port, patience).ConfigureAwait(false);
            return new NetworkStream(socket, ownsSocket: true);
        }
        catch
        {
            socket.Dispose();
            throw;
        }
    }

    private static async Task<Stream> Secure(Stream stream, string host, CancellationToken patience)
    {
        var secure = new SslStream(stream);
        try
        {
            await secure.AuthenticateAsClientAsync(new SslClientAuthenticationOptions { TargetHost = host }, patience).ConfigureAwait(false);
            return secure;
        }
        catch (Exception failure) when (failure is AuthenticationException or IOException or OperationCanceledException)
        {
            await secure.DisposeAsync().ConfigureAwait(false);
            throw new WebSocketException(ErrorType.SllHandshake, failure.Message);
        }
    }
}
