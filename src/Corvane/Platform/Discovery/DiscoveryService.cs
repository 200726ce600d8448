using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;

namespace Corvane.Platform;

/// <summary>Finds other games of developers in the network of this machine, also those on the machine itself. Its sockets are open until it is disposed of.</summary>
public sealed class DiscoveryService : IDisposable
{
    public const int DiscoverPort = 8001, ResponsePort = 8002;

    /// <summary>More than anybody has; whoever sends from ever new ports fills no memory.</summary>
    private const int MostDevices = 32;

    private static readonly TimeSpan s_memory = TimeSpan.FromSeconds(5);

    private readonly ConcurrentDictionary<IPEndPoint, (DeviceInfo Device, DateTime Heard)> m_devices = new();
    private readonly UdpClient m_discover;
    private readonly UdpClient m_response;
    private readonly IPAddress m_own;
    private readonly IPEndPoint m_everybody;
    private readonly DeviceInfo m_deviceInfo;
    private Action<DeviceInfo?>? m_attachChange;

    /// <summary>Opens the sockets, or throws where there is no network at all.</summary>
    /// <param name="deviceName">How others see this game.</param>
    public DiscoveryService(string deviceName)
    {
        m_own = FindOwnAddress();
        byte[] everybody = m_own.GetAddressBytes();
        everybody.AsSpan(IPAddress.IsLoopback(m_own) ? 1 : 3).Fill(255);
        m_everybody = new IPEndPoint(new IPAddress(everybody), DiscoverPort);
        m_deviceInfo = new DeviceInfo($"{m_own} ({deviceName})", m_own);
        m_discover = new UdpClient(AddressFamily.InterNetwork);
        m_discover.Client.SetSocketOption(SocketOptionLevel.Socket, SocketOptionName.ReuseAddress, true);   // each game of this machine listens here
        m_discover.Client.Bind(new IPEndPoint(IPAddress.Any, DiscoverPort));
        m_response = OpenResponse();
        m_response.EnableBroadcast = true;
        _ = Listen(m_discover, Answer);
        _ = Listen(m_response, Remember);
    }

    /// <summary>Who has answered within the last seconds.</summary>
    public IEnumerable<DeviceInfo> DiscoveredDevices => m_devices.Where(static one => DateTime.UtcNow - one.Value.Heard <= s_memory).Select(static one => one.Value.Device).OrderBy(static device => device.Name);

    /// <summary>The other game with which this one belongs together, whichever of them has asked; null for none.</summary>
    public DeviceInfo? AttachedDevice { get; private set; }

    /// <summary>Asks who is there. The answers come by and by.</summary>
    public void Broadcast()
    {
        foreach ((IPEndPoint device, (_, DateTime heard)) in m_devices)
        {
            if (DateTime.UtcNow - heard > s_memory)
            {
                m_devices.TryRemove(device, out _);
            }
        }
        Send(m_deviceInfo, m_everybody);
    }

    /// <summary>Lets another game belong together with this one, which leaves the one before.</summary>
    public void AttachToDevice(DeviceInfo device)
    {
        if (device != AttachedDevice)
        {
            DetachFromDevice();
            Send(m_deviceInfo with { Attach = true }, Find(device));
            SetAttached(device);
        }
    }

    public void DetachFromDevice()
    {
        if (AttachedDevice is { } device)
        {
            Send(m_deviceInfo with { Attach = false }, Find(device));
            SetAttached(null);
        }
    }

    /// <summary>Calls back with <see cref="AttachedDevice"/> whenever it is another one, on any thread.</summary>
    public void SubscribeToAttachChanges(Action<DeviceInfo?> callback) => m_attachChange += callback;

    public void UnsubscribeFromAttachChanges(Action<DeviceInfo?> callback) => m_attachChange -= callback;

    public void Dispose()
    {
        m_discover.Dispose();
        m_response.Dispose();
    }

    /// <summary>The address by which others in the network reach this machine. Nothing is sent for it.</summary>
    private static IPAddress FindOwnAddress()
    {
        try
        {
            using var route = new Socket(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
            route.Connect(new IPAddress([192, 0, 2, 1]), 65530);
            return ((IPEndPoint)route.LocalEndPoint!).Address;
        }
        catch (SocketException)
        {
            return IPAddress.Loopback;
        }
    }

    /// <summary>The second game of a machine takes any other port, since answers come to where the question came from.</summary>
    private static UdpClient OpenResponse()
    {
        try
        {
            return new UdpClient(ResponsePort, AddressFamily.InterNetwork);
        }
        catch (SocketException)
        {
            return new UdpClient(0, AddressFamily.InterNetwork);
        }
    }

    /// <summary>Hears until the socket is closed, whatever is sent.</summary>
    private static async Task Listen(UdpClient socket, Action<IPEndPoint, DeviceInfo> hear)
    {
        while (true)
        {
            try
            {
                UdpReceiveResult heard = await socket.ReceiveAsync().ConfigureAwait(false);
                if (DeviceInfo.TryRead(heard.Buffer, out DeviceInfo? device))
                {
                    hear(heard.RemoteEndPoint, device);
                }
            }
            catch (ObjectDisposedException)
            {
                return;
            }
            catch (SocketException failure) when (failure.SocketErrorCode == SocketError.OperationAborted)
            {
                return;
            }
            catch (SocketException)
            {
                // a game that has gone refuses its answer
            }
        }
    }

    /// <summary>Only the sender gets an answer, whatever address the question names: otherwise anybody could aim this game's answers.</summary>
    private void Answer(IPEndPoint sender, DeviceInfo device)
    {
        if (!TakeWish(device) && (sender.Port != ((IPEndPoint)m_response.Client.LocalEndPoint!).Port || !sender.Address.Equals(m_own)))
        {
            Send(m_deviceInfo, sender.Port == DiscoverPort ? new IPEndPoint(sender.Address, ResponsePort) : sender);      // who asks from there listens for answers here
        }
    }

    private void Remember(IPEndPoint sender, DeviceInfo device)
    {
        if (!TakeWish(device) && (m_devices.Count < MostDevices || m_devices.ContainsKey(sender)))
        {
            m_devices[sender] = (device, DateTime.UtcNow);
        }
    }

    /// <summary>Whether another game wants to belong to this one, or not any more. It does at once.</summary>
    private bool TakeWish(DeviceInfo device)
    {
        if (device.Attach is not { } isWanted)
        {
            return false;
        }
        device = device with { Attach = null };
        if (isWanted != (device == AttachedDevice))
        {
            SetAttached(isWanted ? device : null);
        }
        return true;
    }

    private void SetAttached(DeviceInfo? device)
    {
        AttachedDevice = device;
        m_attachChange?.Invoke(device);
    }

    /// <summary>Where a game answers; one that has not answered listens at the port for all.</summary>
    private IPEndPoint Find(DeviceInfo device) => m_devices.FirstOrDefault(one => one.Value.Device == device).Key ?? new IPEndPoint(device.Address, DiscoverPort);

    private void Send(DeviceInfo message, IPEndPoint receiver)
    {
        try
        {
            m_response.Send(message.ToBytes(), receiver);
        }
        catch (SocketException)
        {
            // the network has gone; it may come back
        }
    }
}
