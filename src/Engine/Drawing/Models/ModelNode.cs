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

    /// <summary>Leaves each vertex only once: faces that look alike in a corner share it.</summary>
    public void ShareCorners()
    {
        var places = new Dictionary<MeshVertex, int>();
        int[] shared = [.. Vertices.Select(vertex => places.TryAdd(vertex, places.Count) ? places.Count - 1 : places[vertex])];
        for (int i = 0; i < Triangles.Count; i++)
        {
            Triangles[i] = shared[Triangles[i]];
        }
        Vertices.Clear();
        Vertices.AddRange(places.Keys);
    }
}
