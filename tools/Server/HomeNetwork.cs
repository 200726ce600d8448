using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;

namespace Server;

/// <summary>Where others find this machine.</summary>
internal static class HomeNetwork
{
    /// <summary>Its addresses in networks that lead on to others, as one at home does; where there is none, those in any network. Machines within this one count only then.</summary>
    public static IPAddress[] FindAddresses()
    {
        IPInterfaceProperties[] ways = [.. NetworkInterface.GetAllNetworkInterfaces().Where(way => way.OperationalStatus == OperationalStatus.Up).Select(way => way.GetIPProperties())];
        IPAddress[] known = AddressesOf(ways.Where(way => way.GatewayAddresses.Count > 0));
        return known.Length > 0 ? known : AddressesOf(ways);
    }

    private static IPAddress[] AddressesOf(IEnumerable<IPInterfaceProperties> ways) =>
        [.. ways.SelectMany(way => way.UnicastAddresses).Select(one => one.Address).Where(one => one.AddressFamily == AddressFamily.InterNetwork && !IPAddress.IsLoopback(one))];
}
