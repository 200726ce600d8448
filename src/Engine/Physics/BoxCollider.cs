namespace Engine;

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
