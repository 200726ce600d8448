using Corvane.Backend.Requests;

namespace Corvane.Ui.Kit;

/// <summary>The same, with more that happens only with a server, or only without one.</summary>
public sealed class ConnectionBasedSceneEventInvoker : SceneEventInvoker
{
    private readonly EngineEvent m_onlineOnlyEvent = new();
    private readonly EngineEvent m_offlineOnlyEvent = new();

    public override void InvokeSceneEventSafe()
    {
        base.InvokeSceneEventSafe();
        (RESTClient.IsOffline ? m_offlineOnlyEvent : m_onlineOnlyEvent).Invoke();
    }
}
