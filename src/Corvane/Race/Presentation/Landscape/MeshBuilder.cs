namespace Corvane.Race.Presentation;

/// <summary>Collects points and triangles of one mesh.</summary>
internal sealed class MeshBuilder
{
    private readonly List<MeshVertex> m_vertices = [];
    private readonly List<int> m_triangles = [];

    /// <summary>Corners that faces share.</summary>
    private readonly Dictionary<MeshVertex, int> m_corners = [];

    public bool IsEmpty => m_triangles.Count == 0;

    public int Add(MeshVertex vertex)
    {
        m_vertices.Add(vertex);
        return m_vertices.Count - 1;
    }

    public void Triangle(int a, int b, int c)
    {
        m_triangles.Add(a);
        m_triangles.Add(b);
        m_triangles.Add(c);
    }

    /// <summary>Four corners in clockwise order, as seen from where the face shows.</summary>
    public void Quad(MeshVertex a, MeshVertex b, MeshVertex c, MeshVertex d) => Fan([a, b, c, d]);

    /// <summary>A face with any number of corners, in clockwise order; all its triangles meet in the first one.</summary>
    public void Fan(ReadOnlySpan<MeshVertex> corners)
    {
        int first = Corner(corners[0]), before = Corner(corners[1]);
        foreach (MeshVertex corner in corners[2..])
        {
            int after = Corner(corner);
            Triangle(first, before, after);
            before = after;
        }
    }

    /// <summary>A model at a place, with its colours multiplied by the tint, and one of them exchanged.</summary>
    public void Model(ModelData model, in Matrix4x4 place, Vector3 tint) => Model(model.Merge(), place, tint);

    /// <summary>The same for a model that is set down many times: it is merged only once.</summary>
    public void Model((MeshVertex[] Vertices, int[] Triangles) merged, in Matrix4x4 place, Vector3 tint, Repaint? repaint = null)
    {
        (MeshVertex[] vertices, int[] triangles) = merged;
        m_vertices.EnsureCapacity(m_vertices.Count + vertices.Length);
        m_triangles.EnsureCapacity(m_triangles.Count + triangles.Length);
        int first = m_vertices.Count;
        foreach (MeshVertex vertex in vertices)
        {
            MeshVertex made = ModelData.Transformed(vertex, place);
            Vector3 colour = new Vector3(made.Red, made.Green, made.Blue) * tint;
            if (repaint is { } other)
            {
                colour = other.Apply(colour);
            }
            (made.Red, made.Green, made.Blue) = ((byte)colour.X, (byte)colour.Y, (byte)colour.Z);
            m_vertices.Add(made);
        }
        bool mirrored = place.GetDeterminant() < 0;
        for (int i = 0; i < triangles.Length; i += 3)
        {
            Triangle(first + triangles[i], first + triangles[i + (mirrored ? 2 : 1)], first + triangles[i + (mirrored ? 1 : 2)]);
        }
    }

    public Mesh Build() => new([.. m_vertices], [.. m_triangles]);

    private int Corner(MeshVertex vertex)
    {
        if (!m_corners.TryGetValue(vertex, out int place))
        {
            m_corners.Add(vertex, place = Add(vertex));
        }
        return place;
    }
}
