namespace Engine;

/// <summary>A box along the world's axes.</summary>
internal readonly record struct Box(Vector3 Least, Vector3 Most)
{
    public static Box Around(in Solid solid)
    {
        Quaternion turn = solid.Turn;
        Vector3 reach = solid.IsBox
            ? Extent(Vector3.UnitX, solid.Half.X) + Extent(Vector3.UnitY, solid.Half.Y) + Extent(Vector3.UnitZ, solid.Half.Z)
            : Vector3.Abs(solid.Axis) + new Vector3(solid.Radius);
        return new Box(solid.Centre - reach, solid.Centre + reach);

        Vector3 Extent(Vector3 axis, float half) => Vector3.Abs(Vector3.Transform(axis * half, turn));
    }

    /// <summary>The box around this one on its way along a line.</summary>
    public Box Swept(Vector3 way) => new(Vector3.Min(Least, Least + way), Vector3.Max(Most, Most + way));

    public bool Meets(in Box other) =>
        Least.X <= other.Most.X && other.Least.X <= Most.X && Least.Z <= other.Most.Z && other.Least.Z <= Most.Z && Least.Y <= other.Most.Y && other.Least.Y <= Most.Y;
}
