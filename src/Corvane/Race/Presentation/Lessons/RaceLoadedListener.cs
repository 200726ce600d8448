namespace Corvane.Race.Presentation;

/// <summary>Does something as soon as the player sees the grid.</summary>
public sealed class RaceLoadedListener : Component
{
    private readonly EngineEvent m_onEvent = new();

    protected override void OnEnable() => QXEventDispatch.RegisterInterest(EventNames.OnRaceReadyToStart, this);

    protected override void OnDisable() => QXEventDispatch.UnregisterAllInterests(this);

    private void Event_OnRaceReadyToStart() => m_onEvent.Invoke();
}
