namespace Engine;

/// <summary>A simple shape on a scene object, moved by its transform.</summary>
public abstract class Collider : Component
{
    /// <summary>The middle of the shape in the object's own space.</summary>
    public Vector3 Centre { get; set; }

    /// <summary>Triggers are passed through; casts see them only on request.</summary>
    public bool IsTrigger { get; set; }

    /// <summary>The shape where the object stands now.</summary>
    public Solid Shape => ShapeAt(Transform.Position, Transform.Rotation);

    /// <summary>The shape as it would be elsewhere.</summary>
    public abstract Solid ShapeAt(Vector3 position, Quaternion rotation);

    protected internal override void OnEnable() => Physics.Add(this);

    protected internal override void OnDisable() => Physics.Remove(this);

    protected Vector3 Place(Vector3 position, Quaternion rotation) => position + Vector3.Transform(Centre * Transform.LossyScale, rotation);
}

public sealed class SphereCollider : Collider
{
    public float Radius { get; set; } = 0.5f;

    public override Solid ShapeAt(Vector3 position, Quaternion rotation)
    {
        Vector3 scale = Vector3.Abs(Transform.LossyScale);
        return Solid.Round(Place(position, rotation), default, Radius * Math.Max(scale.X, Math.Max(scale.Y, scale.Z)));
    }
}

public sealed class BoxCollider : Collider
{
    public Vector3 Size { get; set; } = Vector3.One;

    public override Solid ShapeAt(Vector3 position, Quaternion rotation) =>
        Solid.Box(Place(position, rotation), rotation, Size * Vector3.Abs(Transform.LossyScale) / 2);
}

/// <summary>A capsule along one of the object's axes.</summary>
public sealed class CapsuleCollider : Collider
{
    public float Radius { get; set; } = 0.5f;

    /// <summary>From end to end, the round ends included.</summary>
    public float Height { get; set; } = 2;

    /// <summary>0 along x, 1 along y, 2 along z.</summary>
    public int Direction { get; set; } = 1;

    public override Solid ShapeAt(Vector3 position, Quaternion rotation)
    {
        Vector3 axis = default;
        axis[Direction] = Math.Max(0, (Height / 2) - Radius);
        return Solid.Round(Place(position, rotation), Vector3.Transform(axis * Transform.LossyScale, rotation), Radius);
    }
}
