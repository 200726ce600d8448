using System.Collections;
using System.Net.Sockets;
using Corvane.Platform;

namespace Corvane.Screens.Developer;

/// <summary>Knows the other games in the network that developers run.</summary>
public sealed class DeveloperNetwork : Component
{
    private DiscoveryService? m_service;

    public IEnumerable<string> Devices => m_service?.DiscoveredDevices ?? [];

    protected override void Start()
    {
        try
        {
            m_service = new DiscoveryService($"{Environment.MachineName} - {Environment.ProcessId}");
            StartRoutine(Ask(m_service));
        }
        catch (SocketException failure)
        {
            QXOutput.LogWarning($"Other games cannot be found: {failure.Message}");
        }
    }

    protected override void OnDestroy() => m_service?.Dispose();

    private static IEnumerator Ask(DiscoveryService service)
    {
        for (var wait = new WaitForRealSeconds(2); ;)
        {
            service.Broadcast();
            yield return wait;
        }
    }
}
