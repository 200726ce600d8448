namespace Engine;

/// <summary>A sphere, a capsule or a box in world space.</summary>
/// <param name="Axis">From a capsule's centre to the centre of one end; zero for a sphere.</param>
/// <param name="Half">Half sizes of a box; a box has no radius.</param>
public readonly record struct Solid(Vector3 Centre, Quaternion Turn, float Radius, Vector3 Axis, Vector3 Half)
{
    public static Solid Round(Vector3 centre, Vector3 axis, float radius) => new(centre, Quaternion.Identity, radius, axis, default);
    public static Solid Box(Vector3 centre, Quaternion turn, Vector3 half) => new(centre, turn, 0, default, half);
    public bool IsBox => Radius == 0;
}
