namespace Corvane.Race.Presentation;

/// <summary>Hands the turning points of a race to what a scene binds to them.</summary>
public sealed class RaceEvents : Component
{
    private readonly EngineEvent m_onRaceStart = new();
    private readonly EngineEvent m_onRaceRunning = new();
    private readonly EngineEvent m_onEnterFirstPlace = new();
    private readonly EngineEvent m_onExitFirstPlace = new();

    protected override void OnEnable()
    {
        foreach (string name in (string[])["OnEnterStarting", "OnEnterRunning", "PlayerEnterFirstPlace", "PlayerExitFirstPlace"])
        {
            QXEventDispatch.RegisterInterest(name, this);
        }
    }

    protected override void OnDisable() => QXEventDispatch.UnregisterAllInterests(this);

    private void Event_OnEnterStarting() => m_onRaceStart.Invoke();

    private void Event_OnEnterRunning() => m_onRaceRunning.Invoke();

    private void Event_PlayerEnterFirstPlace() => m_onEnterFirstPlace.Invoke();

    private void Event_PlayerExitFirstPlace() => m_onExitFirstPlace.Invoke();
}
