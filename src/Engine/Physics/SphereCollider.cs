/*
 * Gives a collider's round solid in world space, with the transform's scale applied.
 */
namespace Engine;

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
        // The largest axis wins: radius 0.5 at scale (1, -3, 2) gives 1.5.
        return Solid.Round(MiddleAt(position, rotation), default, Radius * Math.Max(scale.X, Math.Max(scale.Y, scale.Z)));
    }
}
