using System.Collections;
using System.Net.Sockets;
using Corvane.Platform;
using Quillon.Graphs;

namespace Corvane.Screens.Developer;

/// <summary>Knows the other games in the network that developers run.</summary>
public sealed class DeveloperNetwork : Component
{
    private DiscoveryService? m_service;
    private WaitForRealSeconds m_pause = new(2);

    public IEnumerable<string> Devices => m_service?.DiscoveredDevices.Select(static device => device.Name) ?? [];

    protected override void Start()
    {
        try
        {
            m_service = new DiscoveryService($"{Environment.MachineName} - {Environment.ProcessId}");
            StartRoutine(Ask(m_service));
            DebugGraphUserHistory.Discover = Hurry;
        }
        catch (SocketException failure)
        {
            QXOutput.LogWarning($"Other games cannot be found: {failure.Message}");
        }
    }

    protected override void OnDestroy()
    {
        DebugGraphUserHistory.Discover = null;
        m_service?.Dispose();
    }

    private IEnumerator Ask(DiscoveryService service)
    {
        while (true)
        {
            service.Broadcast();
            yield return m_pause;
        }
    }

    /// <summary>Somebody waits for the answers.</summary>
    private void Hurry(TimeSpan rate)
    {
        m_pause = new WaitForRealSeconds((float)rate.TotalSeconds);
        m_service!.Broadcast();
    }
}
