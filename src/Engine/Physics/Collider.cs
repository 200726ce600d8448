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
