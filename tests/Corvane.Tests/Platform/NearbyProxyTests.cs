using System.Net;
using Corvane.App;

namespace Corvane.Tests.Platform;

public class NearbyProxyTests
{
    [Theory]
    [InlineData("127.0.0.1:7390", false)]
    [InlineData("[::1]:7390", false)]
    [InlineData("10.0.0.7:7390", false)]
    [InlineData("172.31.0.9:7390", false)]
    [InlineData("172.32.0.9:7390", true)]
    [InlineData("192.168.1.20:7390", false)]
    [InlineData("192.169.1.20:7390", true)]
    [InlineData("169.254.8.1:7390", false)]
    [InlineData("[::ffff:192.168.1.20]:7390", false)]
    [InlineData("[fe80::1%eth0]:7390", false)]
    [InlineData("[fd00::2]:7390", false)]
    [InlineData("[2001:db8::2]:7390", true)]
    [InlineData("attic-pc:7390", false)]
    [InlineData("Attic-PC.local:7390", false)]
    [InlineData("friends.example:7390", true)]
    [InlineData("without.example:7390", false)]                             // as the system has been told
    public void A_proxy_is_asked_only_for_what_lies_beyond_the_home_network(string typed, bool isAsked)
    {
        var proxy = new NearbyProxy(new WebProxy("http://proxy.example:3128", BypassOnLocal: false, ["without"]));
        Uri address = Seat.FindServer(typed)!;

        Assert.Equal(!isAsked, proxy.IsBypassed(address));
        Assert.Equal(isAsked, proxy.GetProxy(address) is { } way && way != address);
    }
}
