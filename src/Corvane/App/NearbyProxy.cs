using System.Net;

namespace Corvane.App;

/// <summary>The system's proxy, except for this machine and the home network: no proxy knows the way to a server there.</summary>
/// <param name="usual">Answers for everything that lies further away.</param>
public sealed class NearbyProxy(IWebProxy usual) : IWebProxy
{
    public ICredentials? Credentials { get => usual.Credentials; set => usual.Credentials = value; }

    public Uri? GetProxy(Uri destination) => IsNearby(destination) ? null : usual.GetProxy(destination);

    public bool IsBypassed(Uri host) => IsNearby(host) || usual.IsBypassed(host);

    private static bool IsNearby(Uri address) => address.IsLoopback || (IPAddress.TryParse(address.Host, out IPAddress? number) ? IsPrivate(number) : IsLocalName(address.Host));

    /// <summary>Whether networks use this address among themselves, so that it leads nowhere from outside.</summary>
    private static bool IsPrivate(IPAddress number) => number.IsIPv4MappedToIPv6 ? IsPrivate(number.MapToIPv4())
        : number.IsIPv6LinkLocal || number.IsIPv6UniqueLocal
        || number.GetAddressBytes() is [10, _, _, _] or [172, >= 16 and < 32, _, _] or [192, 168, _, _] or [169, 254, _, _];

    /// <summary>Other names do not tell where they lead.</summary>
    private static bool IsLocalName(string host) => !host.Contains('.') || host.EndsWith(".local", StringComparison.Ordinal);
}
