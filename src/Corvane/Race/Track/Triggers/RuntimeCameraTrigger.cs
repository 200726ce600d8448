using Corvane.Race.Presentation;
using Corvane.Race.Simulation;

namespace Corvane.Race.Track;

/// <summary>Gives the player another view.</summary>
public sealed class RuntimeCameraTrigger : RacerTrigger
{
    private readonly CameraStates m_switchToState = CameraStates.Following;
    private readonly CameraProxy? m_cameraProxy;

    public void Activate() => CameraStateMachine.Instance!.SetState(m_switchToState, m_cameraProxy);

    public override void Trigger(Character character)
    {
        if (character is { IsFriendlyDominant: true, IsActiveAndRacing: true })
        {
            Activate();
        }
    }
}
