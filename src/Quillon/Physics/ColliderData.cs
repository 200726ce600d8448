namespace Quillon;

/// <summary>Tells how the collider on the same object moves.</summary>
public sealed class ColliderData : Component
{
    private readonly bool m_ignoreMovement = false;

    public bool HasMovement { get; set; }

    public Vector3 MovementVelocity { get; set; }

    /// <summary>Whether others should take it as standing still.</summary>
    public bool IgnoreMovement => m_ignoreMovement;

    public void SetMovement(bool hasMovement, Vector3 movementVelocity) => (HasMovement, MovementVelocity) = (hasMovement, movementVelocity);
}
