/*
 * Scales the steering input by the racer's largest steering angle, giving zero while input is
 * disabled or no control system exists.
 */
using Corvane.Input;

namespace Corvane.Race.Simulation;

/// <summary>Steers the player's racer as the player asks.</summary>
public sealed class ControllerPlayer : ControllerCharacter
{
    public override void UpdateTarget(Vector3 position, Quaternion rotation, MainTrackMovementController movement, float dt) =>
        SetSteeringAngle(Character.Params.SteeringMaxAngle * (Character.EnableInput ? ControlSystemManager.Instance?.SteeringAmount ?? 0 : 0));
}
