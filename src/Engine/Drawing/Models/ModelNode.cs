namespace Engine;

/// <summary>A part of a model that moves as one: its place in its parent, and its mesh.</summary>
public sealed class ModelNode
{
    public string Name { get; init; } = "";

    /// <summary>The parent's place in the model's list, or -1.</summary>
    public int Parent { get; init; } = -1;

    public Vector3 Position { get; init; }

    public Quaternion Rotation { get; init; } = Quaternion.Identity;

    public Vector3 Scale { get; init; } = Vector3.One;

    public List<MeshVertex> Vertices { get; } = [];

    public List<int> Triangles { get; } = [];
}
