using System.Collections.Concurrent;
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using Corvane.Platform;

namespace Corvane.Tests;

public sealed class DiscoveryTests
{
    [Fact]
    public void An_announcement_is_read_as_it_was_written_and_anything_else_is_not()
    {
        byte[] sent = new DeviceInfo("192.168.1.23 (A - B)", new IPAddress([192, 168, 1, 23])).ToBytes();
        Assert.Equal([20, 0, 0, 0, .. "192.168.1.23 (A - B)"u8, 192, 168, 1, 23, 255], sent);
        Assert.True(DeviceInfo.TryRead(sent, out DeviceInfo? read));
        Assert.Equal("192.168.1.23 (A - B)", read.Name);
        Assert.Equal([null, true, false, false], new byte[] { 255, 1, 0, 7 }.Select(wish => DeviceInfo.TryRead([.. sent[..^1], wish], out DeviceInfo? asking) ? asking.Attach : throw new InvalidDataException()));
        foreach (byte[] other in new byte[][] { [], sent[..^1], [.. sent, 255], [255, 255, 255, 255, .. sent[4..]] })
        {
            Assert.False(DeviceInfo.TryRead(other, out _));
        }
    }

    /// <summary>Others may be played on this machine or beside it meanwhile.</summary>
    [Fact]
    public void Two_games_of_one_machine_find_each_other_but_not_themselves_and_answer_only_who_asks()
    {
        using var first = new DiscoveryService("first");
        using var second = new DiscoveryService("second");
        using var stranger = new UdpClient(0, AddressFamily.InterNetwork);
        for (var patience = Stopwatch.StartNew(); patience.Elapsed < TimeSpan.FromSeconds(30) && !(Finds(first, "second") && Finds(second, "first") && stranger.Available > 0); Thread.Sleep(50))
        {
            first.Broadcast();
            second.Broadcast();
            stranger.Send(new DeviceInfo("names somebody else", IPAddress.Parse("127.0.0.9")).ToBytes(), new IPEndPoint(IPAddress.Loopback, DiscoveryService.DiscoverPort));
        }
        Assert.Equal((true, false), (Finds(first, "second"), Finds(first, "first")));
        Assert.Equal((true, false), (Finds(second, "first"), Finds(second, "second")));
        Assert.DoesNotContain(first.DiscoveredDevices, device => device.Name.StartsWith("127.0.0.9", StringComparison.Ordinal) || device.Name.Contains("names somebody else", StringComparison.Ordinal));
        Assert.True(stranger.Available > 0);

        using var changed = new BlockingCollection<string>();
        second.SubscribeToAttachChanges(device => changed.Add(device?.Name ?? ""));
        first.AttachToDevice(first.DiscoveredDevices.Single(device => device.Name.EndsWith("(second)", StringComparison.Ordinal)));
        Assert.EndsWith("(first)", Next(), StringComparison.Ordinal);
        first.DetachFromDevice();
        Assert.Equal(("", null), (Next(), second.AttachedDevice));

        string Next() => changed.TryTake(out string? device, TimeSpan.FromSeconds(30)) ? device : throw new TimeoutException();

        static bool Finds(DiscoveryService game, string other) => game.DiscoveredDevices.Any(device => device.Name.EndsWith($"({other})", StringComparison.Ordinal));
    }
}
