using Corvane.Race.Simulation;

namespace Corvane.Race.Presentation;

/// <summary>Turns to a rig of its own once the player is through.</summary>
public sealed class FinishCamera : Component
{
    private readonly CameraProxy m_rig = null!;

    protected override void Awake() => QXEventDispatch.RegisterInterest("OnRacerFinishedRace", this);

    protected override void OnDestroy() => QXEventDispatch.UnregisterAllInterests(this);

    private void Event_OnRacerFinishedRace(int sessionIndex)
    {
        if (RaceCharactersManager.Instance.OrNull()?.Player is { } player && player.CharacterSessionIndex == sessionIndex)
        {
            CameraStateMachine.Instance.OrNull()?.SetState(CameraStates.Finished, m_rig);
        }
    }
}
