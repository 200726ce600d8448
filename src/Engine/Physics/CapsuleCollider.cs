namespace Engine;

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
