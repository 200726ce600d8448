/*
 * Keeps the inherited steering angle and rubber-banding at zero, because UpdateTarget sets
 * neither.
 */
namespace Corvane.Race.Simulation;

/// <summary>Steers a computer driver.</summary>
public sealed class ControllerAI : ControllerCharacter
{
    public override void UpdateTarget(Vector3 position, Quaternion rotation, MainTrackMovementController movement, float dt)
    {
    }
}
