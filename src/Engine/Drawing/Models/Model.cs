namespace Engine;

/// <summary>A model in several grades, from as authored to what serves from afar.</summary>
public sealed class Model(string path)
{
    /// <summary>The grades that the content builder writes.</summary>
    public static readonly float[] Details = [1, 0.62f, 0.4f, 0.25f, 0.25f];

    private readonly ModelData?[] m_data = new ModelData?[Details.Length];
    private readonly Mesh?[] m_meshes = new Mesh?[Details.Length];
    private readonly Dictionary<(int Grade, int Node), Mesh> m_nodeMeshes = [];

    /// <summary>Lets <see cref="Resources"/> find the models of a folder.</summary>
    public static void Register(string folder) =>
        Resources.Register(name => File.Exists(Path.Combine(folder, name + ".0.mesh")) ? new Model(Path.Combine(folder, name)) : null);

    /// <summary>The nodes of a grade; 0 is the finest.</summary>
    public ModelData Data(int grade)
    {
        if (m_data[grade] is null)
        {
            using var reader = new BinaryReader(File.OpenRead($"{path}.{grade}.mesh"));
            m_data[grade] = ModelData.Read(reader);
        }
        return m_data[grade]!;
    }

    /// <summary>The whole model as one mesh, the same for all that show it.</summary>
    public Mesh Mesh(int grade)
    {
        if (!EngineObject.IsAlive(m_meshes[grade]))
        {
            m_meshes[grade] = MakeMesh(grade);
        }
        return m_meshes[grade]!;
    }

    /// <summary>The whole model as a mesh that belongs to the caller.</summary>
    public Mesh MakeMesh(int grade)
    {
        (MeshVertex[] vertices, int[] triangles) = Data(grade).Merge();
        return new Mesh(vertices, triangles);
    }

    /// <summary>The mesh of a node alone, the same for all that show it.</summary>
    public Mesh MeshOf(int grade, int node)
    {
        if (!m_nodeMeshes.TryGetValue((grade, node), out Mesh? mesh) || !EngineObject.IsAlive(mesh))
        {
            ModelNode shown = Data(grade).Nodes[node];
            m_nodeMeshes[(grade, node)] = mesh = new Mesh([.. shown.Vertices], [.. shown.Triangles]);
        }
        return mesh;
    }

    /// <summary>Has the nodes read anew for the next who asks: their meshes are made, and hold the same once more.</summary>
    internal void Forget() => Array.Clear(m_data);
}
