using Corvane.Race.Simulation;

namespace Corvane.Race.Presentation;

/// <summary>A rig that computes a pose; the camera takes the pose of the rig that is on.</summary>
public abstract class CameraProxy : Component
{
    private int m_priorityLevel;
    private float m_fieldOfView = 60;

    public int PriorityLevel => m_priorityLevel;

    /// <summary>The racer that the rig follows.</summary>
    public Character? TargetCharacter { get; protected set; }

    public float getFieldOfView => m_fieldOfView;

    public void setFieldOfView(float degrees) => m_fieldOfView = degrees;

    public virtual void SetTarget(Transform target) => TargetCharacter = target.GetComponent<Character>();

    /// <summary>Starts a boost's effect on the picture; the action ends it.</summary>
    public virtual Action? AddBoostEffect(Tarvo.Enums.BoostCameraTypes type) => null;

    public virtual float GetBoostEffectStrength() => 0;

    /// <summary>The camera has turned to this rig.</summary>
    public virtual void OnReset()
    {
    }

    /// <summary>Moves the rig to its pose of this frame.</summary>
    public abstract void UpdateTransform(float deltaTime);
}
