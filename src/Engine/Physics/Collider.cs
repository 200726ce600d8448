namespace Engine;

/// <summary>A simple shape on a scene object, moved by its transform.</summary>
public abstract class Collider : Component
{
    private Solid m_shape;
    private int m_shapedAt;
    private int m_reshaped;

    /// <summary>The middle of the shape in the object's own space.</summary>
    public Vector3 Centre
    {
        get;
        set => Reshape(ref field, value);
    }

    /// <summary>Triggers are passed through; casts see them only on request.</summary>
    public bool IsTrigger { get; set; }

    /// <summary>The shape where the object stands now.</summary>
    public Solid Shape
    {
        get
        {
            if (m_shapedAt != Version)
            {
                m_shape = ShapeAt(Transform.Position, Transform.Rotation);
                m_shapedAt = Version;
            }
            return m_shape;
        }
    }

    /// <summary>The place among all colliders that are switched on, or -1.</summary>
    internal int Place { get; set; } = -1;

    /// <summary>Grows whenever the object has moved or the shape was changed.</summary>
    internal int Version => Transform.WorldVersion + m_reshaped;

    /// <summary>The version at which the list of all colliders last looked.</summary>
    internal int ListedAt { get; set; }

    /// <summary>The shape as it would be elsewhere.</summary>
    public abstract Solid ShapeAt(Vector3 position, Quaternion rotation);

    /// <summary>Lets the next step find out anew what the collider meets.</summary>
    internal void SetLayerChanged() => m_reshaped++;

    protected internal override void OnEnable() => ColliderList.Add(this);

    protected internal override void OnDisable() => ColliderList.Remove(this);

    protected Vector3 MiddleAt(Vector3 position, Quaternion rotation) => position + Vector3.Transform(Centre * Transform.LossyScale, rotation);

    protected void Reshape<T>(ref T member, T value)
    {
        member = value;
        m_reshaped++;
    }
}

public sealed class SphereCollider : Collider
{
    public float Radius
    {
        get;
        set => Reshape(ref field, value);
    } = 0.5f;

    public override Solid ShapeAt(Vector3 position, Quaternion rotation)
    {
        Vector3 scale = Vector3.Abs(Transform.LossyScale);
        return Solid.Round(MiddleAt(position, rotation), default, Radius * Math.Max(scale.X, Math.Max(scale.Y, scale.Z)));
    }
}

public sealed class BoxCollider : Collider
{
    public Vector3 Size
    {
        get;
        set => Reshape(ref field, value);
    } = Vector3.One;

    public override Solid ShapeAt(Vector3 position, Quaternion rotation) =>
        Solid.Box(MiddleAt(position, rotation), rotation, Size * Vector3.Abs(Transform.LossyScale) / 2);
}

/// <summary>A capsule along one of the object's axes.</summary>
public sealed class CapsuleCollider : Collider
{
    public float Radius
    {
        get;
        set => Reshape(ref field, value);
    } = 0.5f;

    /// <summary>From end to end, the round ends included.</summary>
    public float Height
    {
        get;
        set => Reshape(ref field, value);
    } = 2;

    /// <summary>0 along x, 1 along y, 2 along z.</summary>
    public int Direction
    {
        get;
        set => Reshape(ref field, value);
    } = 1;

    public override Solid ShapeAt(Vector3 position, Quaternion rotation)
    {
        Vector3 scale = Vector3.Abs(Transform.LossyScale), axis = default;
        float radius = Radius * Math.Max(scale[(Direction + 1) % 3], scale[(Direction + 2) % 3]);
        axis[Direction] = Math.Max(0, (Height * scale[Direction] / 2) - radius);
        return Solid.Round(MiddleAt(position, rotation), Vector3.Transform(axis, rotation), radius);
    }
}
