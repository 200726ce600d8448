namespace Corvane.Race.Simulation;

/// <summary>Steers the player's racer as the player asks.</summary>
public sealed class ControllerPlayer : ControllerCharacter
{
    /// <summary>What the player asks for, from -1 to 1.</summary>
    public static float SteeringAmount { get; set; }

    public override void UpdateTarget(Vector3 position, Quaternion rotation, MainTrackMovementController movement, float dt) =>
        SetSteeringAngle(Character.Params.SteeringMaxAngle * (Character.EnableInput ? SteeringAmount : 0));
}
