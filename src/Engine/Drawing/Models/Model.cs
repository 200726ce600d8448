namespace Engine;

/// <summary>A model in several grades, from as authored to what serves from afar.</summary>
public sealed class Model(string path)
{
    /// <summary>The grades that the content builder writes.</summary>
    public static readonly float[] Details = [1, 0.62f, 0.4f, 0.25f, 0.25f];

    private readonly ModelData?[] m_data = new ModelData?[Details.Length];
    private readonly Mesh?[] m_meshes = new Mesh?[Details.Length];
    private readonly Dictionary<ModelNode, Mesh> m_nodeMeshes = [];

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

    /// <summary>The whole model as one mesh.</summary>
    public Mesh Mesh(int grade)
    {
        if (!EngineObject.IsAlive(m_meshes[grade]))
        {
            (MeshVertex[] vertices, int[] triangles) = Data(grade).Merge();
            m_meshes[grade] = new Mesh(vertices, triangles);
        }
        return m_meshes[grade]!;
    }

    /// <summary>The mesh of a node alone, the same for all that show it.</summary>
    public Mesh MeshOf(ModelNode node)
    {
        if (!m_nodeMeshes.TryGetValue(node, out Mesh? mesh) || !EngineObject.IsAlive(mesh))
        {
            m_nodeMeshes[node] = mesh = new Mesh([.. node.Vertices], [.. node.Triangles]);
        }
        return mesh;
    }
}
