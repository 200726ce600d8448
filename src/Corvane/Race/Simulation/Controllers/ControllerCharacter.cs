namespace Corvane.Race.Simulation;

/// <summary>Decides how a racer steers, and how much faster or slower than its handling it should go.</summary>
public abstract class ControllerCharacter : Controller
{
    private int m_steeringAngleInt;

    /// <summary>The wanted change of speed as a share: 0.1 is a tenth faster.</summary>
    public float Rubberbanding { get; protected set; }

    /// <summary>Degrees a second, in steps of a thousandth, so that every device reads the same.</summary>
    public float SteeringAngle => m_steeringAngleInt * 0.001f;

    /// <summary>Chooses the steering for one step of movement.</summary>
    public abstract void UpdateTarget(Vector3 position, Quaternion rotation, MainTrackMovementController movement, float dt);

    /// <summary>Corrects where the movement has put the racer; false when it is right as it is.</summary>
    public virtual bool UpdatePosition(ref Vector3 position, ref Quaternion rotation, MainTrackMovementController movement, float dt) => false;

    protected void SetSteeringAngle(float angle) => m_steeringAngleInt = (int)MathF.Round(angle * 1000, MidpointRounding.ToEven);
}
