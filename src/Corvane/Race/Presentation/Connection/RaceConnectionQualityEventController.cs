using Corvane.Race.Net;
using Corvane.Race.Simulation;
using static Corvane.Race.Net.ConnectionBase;

namespace Corvane.Race.Presentation;

/// <summary>Hands each change of the race connection to what the scene binds to it. Nobody minds it any more once the server has said that the player is through.</summary>
public sealed class RaceConnectionQualityEventController : Component
{
    private readonly EngineEvent m_onConnectionGood = new();
    private readonly EngineEvent m_onConnectionSlow = new();
    private readonly EngineEvent m_onConnectionUnstable = new();
    private readonly EngineEvent m_onConnectionLostReconnecting = new();
    private readonly EngineEvent m_onConnectionLostPermanently = new();
    private ConnectionStatus m_previousStatus = ConnectionStatus.Good;

    protected override void OnEnable()
    {
        QXEventDispatch.RegisterInterest(EventNames.ConnectionQualityChanged, this);
        if (RaceScene.Session.Connection is { } connection)
        {
            Event_ConnectionQualityChanged(connection.Status);
        }
    }

    protected override void OnDisable() => QXEventDispatch.UnregisterAllInterests(this);

    /// <summary>While the race loads, its flow sees to lost connections.</summary>
    private void Event_ConnectionQualityChanged(ConnectionStatus status)
    {
        if (status == m_previousStatus || RaceScene.Session is not { GameState: >= Session.GameStateType.Starting, CurrentRunData.LocalPlayerPositionData: null })
        {
            return;
        }
        m_previousStatus = status;
        switch (status)
        {
            case ConnectionStatus.Good: m_onConnectionGood.Invoke(); break;
            case ConnectionStatus.Poor: m_onConnectionSlow.Invoke(); break;
            case ConnectionStatus.Unstable: m_onConnectionUnstable.Invoke(); break;
            case ConnectionStatus.LostButReconnecting: m_onConnectionLostReconnecting.Invoke(); break;
            case ConnectionStatus.LostPermenantly:
                m_onConnectionLostPermanently.Invoke();
                QXEventDispatch.GenerateEvent(EventNames.OnCountdownInterrupted);
                RaceScene.Racers.PauseRace(alsoAffectTimeScale: false);
                break;
        }
    }
}
