namespace Engine;

/// <summary>Takes points out of a mesh as long as nothing that shows moves by more than a tolerance: neither its surface, nor its edges, nor the lines between its colours.</summary>
internal sealed class MeshThinning
{
    /// <summary>Faces may turn by no more than this cosine when a point goes.</summary>
    private const float LeastAlike = 0.5f;

    /// <summary>Vertices whose normals are as near as this serve each other's faces.</summary>
    private const float AlikeNormals = 0.6f;
    private const int AlikeColours = 12;

    private readonly float m_tolerance;
    private readonly List<MeshVertex> m_vertices;
    private readonly List<int> m_triangles;

    /// <summary>The place of each vertex; several vertices may share one.</summary>
    private readonly List<int> m_placeOf = [];
    private readonly List<Place> m_places = [];

    private MeshThinning(ModelNode node, float tolerance) => (m_vertices, m_triangles, m_tolerance) = (node.Vertices, node.Triangles, tolerance);

    public static void Apply(ModelNode node, float tolerance)
    {
        var thinning = new MeshThinning(node, tolerance);
        thinning.FindPlaces();
        thinning.RemoveNarrowFaces();
        thinning.FindPlanes();
        while (thinning.RemovePlaces())
        {
        }
        thinning.RemoveUnused();
    }

    private static long Edge(int a, int b) => ((long)Math.Min(a, b) << 32) | (uint)Math.Max(a, b);

    private void FindPlaces()
    {
        var known = new Dictionary<Vector3, int>();
        foreach (MeshVertex vertex in m_vertices)
        {
            Vector3 rounded = Vector3.Round(vertex.Position * 5000);
            if (!known.TryGetValue(rounded, out int place))
            {
                known.Add(rounded, place = m_places.Count);
                m_places.Add(new Place(vertex.Position));
            }
            m_placeOf.Add(place);
        }
    }

    /// <summary>Faces with two corners at one place show nothing.</summary>
    private void RemoveNarrowFaces()
    {
        int kept = 0;
        for (int face = 0; face < m_triangles.Count; face += 3)
        {
            (int a, int b, int c) = (m_triangles[face], m_triangles[face + 1], m_triangles[face + 2]);
            if (m_placeOf[a] != m_placeOf[b] && m_placeOf[b] != m_placeOf[c] && m_placeOf[c] != m_placeOf[a])
            {
                (m_triangles[kept], m_triangles[kept + 1], m_triangles[kept + 2]) = (a, b, c);
                kept += 3;
            }
        }
        m_triangles.RemoveRange(kept, m_triangles.Count - kept);
    }

    /// <summary>A place must stay near the planes of all faces around it. Where a face ends, or its colour, a plane stands upright on its edge.</summary>
    private void FindPlanes()
    {
        var edges = new Dictionary<long, List<(int Face, int From, int To)>>();
        for (int face = 0; face < m_triangles.Count; face += 3)
        {
            Vector3 normal = NormalOf(face, -1, default);
            for (int i = 0; i < 3; i++)
            {
                (int from, int to) = (m_triangles[face + i], m_triangles[face + ((i + 1) % 3)]);
                m_places[m_placeOf[from]].Faces.Add(face);
                m_places[m_placeOf[from]].Planes.Add(PlaneThrough(from, normal));
                long edge = Edge(m_placeOf[from], m_placeOf[to]);
                if (!edges.TryGetValue(edge, out List<(int, int, int)>? faces))
                {
                    edges.Add(edge, faces = []);
                }
                faces.Add((face, from, to));
            }
        }
        foreach (List<(int Face, int From, int To)> faces in edges.Values)
        {
            if (faces.Count == 2 && IsSameColour(m_vertices[faces[0].From], m_vertices[faces[1].To]) && IsSameColour(m_vertices[faces[0].To], m_vertices[faces[1].From]))
            {
                continue;
            }
            foreach ((int face, int from, int to) in faces)
            {
                Vector3 aside = Maths.Normalise(Vector3.Cross(NormalOf(face, -1, default), m_vertices[to].Position - m_vertices[from].Position));
                m_places[m_placeOf[from]].Planes.Add(PlaneThrough(from, aside));
                m_places[m_placeOf[to]].Planes.Add(PlaneThrough(from, aside));
            }
        }
    }

    private Vector4 PlaneThrough(int vertex, Vector3 normal) => new(normal, -Vector3.Dot(normal, m_vertices[vertex].Position));

    /// <summary>Moves places onto neighbours, those first that change least; no two beside each other in one go.</summary>
    private bool RemovePlaces()
    {
        var moves = new List<(float Change, int From, int To)>();
        for (int from = 0; from < m_places.Count; from++)
        {
            (float least, int best) = (m_tolerance, -1);
            foreach (int to in Neighbours(from))
            {
                float change = m_places[from].DistanceTo(m_places[to].Position);
                if (change < least && IsHarmless(from, to))
                {
                    (least, best) = (change, to);
                }
            }
            if (best >= 0)
            {
                moves.Add((least, from, best));
            }
        }
        moves.Sort();
        var touched = new HashSet<int>();
        foreach ((_, int from, int to) in moves)
        {
            HashSet<int> around = Neighbours(from);
            if (!touched.Contains(from) && !touched.Overlaps(around))
            {
                Move(from, to);
                touched.Add(from);
                touched.UnionWith(around);
            }
        }
        return moves.Count > 0;
    }

    private HashSet<int> Neighbours(int place)
    {
        var found = new HashSet<int>();
        foreach (int face in m_places[place].Faces)
        {
            for (int i = 0; i < 3; i++)
            {
                found.Add(m_placeOf[m_triangles[face + i]]);
            }
        }
        found.Remove(place);
        return found;
    }

    /// <summary>Whether no face turns over or shrinks to nothing, but for those along the way, and some remain: what is thin becomes flat, but never vanishes.</summary>
    private bool IsHarmless(int from, int to)
    {
        int along = 0;
        foreach (int face in m_places[from].Faces)
        {
            if (Has(face, to))
            {
                along++;
            }
            else if (Vector3.Dot(NormalOf(face, -1, default), NormalOf(face, from, m_places[to].Position)) < LeastAlike)
            {
                return false;
            }
        }
        HashSet<int> common = Neighbours(from);
        common.IntersectWith(Neighbours(to));
        return common.Count <= along && along < m_places[from].Faces.Count;
    }

    private void Move(int from, int to)
    {
        var successors = new Dictionary<int, int>();
        foreach (int face in m_places[from].Faces)
        {
            if (Has(face, to))
            {
                successors[CornerAt(face, from)] = CornerAt(face, to);
            }
        }
        foreach (int face in m_places[from].Faces)
        {
            int corner = CornerAt(face, from);
            if (Has(face, to))
            {
                Remove(face, from);
                continue;
            }
            bool serves = successors.TryGetValue(corner, out int successor) && Vector3.Dot(m_vertices[corner].Normal, m_vertices[successor].Normal) > AlikeNormals;
            m_triangles[m_triangles.IndexOf(corner, face, 3)] = successors[corner] = serves ? successor : VertexAt(to, m_vertices[corner]);
            m_places[to].Faces.Add(face);
        }
        m_places[to].Planes.AddRange(m_places[from].Planes);
        m_places[from].Faces.Clear();
    }

    private void Remove(int face, int leaving)
    {
        for (int i = face; i < face + 3; i++)
        {
            if (m_placeOf[m_triangles[i]] is var place && place != leaving)
            {
                m_places[place].Faces.Remove(face);
            }
            m_triangles[i] = -1;
        }
    }

    /// <summary>Makes a vertex at a place that looks like another one.</summary>
    private int VertexAt(int place, MeshVertex like)
    {
        m_vertices.Add(like with { Position = m_places[place].Position });
        m_placeOf.Add(place);
        return m_vertices.Count - 1;
    }

    /// <summary>The vertex of a face that lies at a place.</summary>
    private int CornerAt(int face, int place)
    {
        int i = face;
        while (m_placeOf[m_triangles[i]] != place)
        {
            i++;
        }
        return m_triangles[i];
    }

    private static bool IsSameColour(in MeshVertex a, in MeshVertex b) =>
        a.Finish == b.Finish && Math.Abs(a.Red - b.Red) + Math.Abs(a.Green - b.Green) + Math.Abs(a.Blue - b.Blue) <= AlikeColours;

    private bool Has(int face, int place) =>
        m_placeOf[m_triangles[face]] == place || m_placeOf[m_triangles[face + 1]] == place || m_placeOf[m_triangles[face + 2]] == place;

    /// <summary>The direction in which a face looks, with one of its places moved.</summary>
    private Vector3 NormalOf(int face, int moved, Vector3 there)
    {
        Vector3 a = Corner(0), b = Corner(1), c = Corner(2);
        return Maths.Normalise(Vector3.Cross(b - a, c - a));

        Vector3 Corner(int i) => m_placeOf[m_triangles[face + i]] == moved ? there : m_vertices[m_triangles[face + i]].Position;
    }

    private void RemoveUnused()
    {
        m_triangles.RemoveAll(vertex => vertex < 0);
        var kept = new List<MeshVertex>();
        var numbers = new Dictionary<int, int>();
        for (int i = 0; i < m_triangles.Count; i++)
        {
            if (!numbers.TryGetValue(m_triangles[i], out int number))
            {
                numbers.Add(m_triangles[i], number = kept.Count);
                kept.Add(m_vertices[m_triangles[i]]);
            }
            m_triangles[i] = number;
        }
        m_vertices.Clear();
        m_vertices.AddRange(kept);
    }

    private sealed class Place(Vector3 position)
    {
        public Vector3 Position { get; } = position;

        /// <summary>The first corners of the faces that meet here.</summary>
        public List<int> Faces { get; } = [];

        public List<Vector4> Planes { get; } = [];

        public float DistanceTo(Vector3 other)
        {
            float most = 0;
            foreach (Vector4 plane in Planes)
            {
                most = Math.Max(most, Math.Abs(Vector3.Dot(plane.AsVector3(), other) + plane.W));
            }
            return most;
        }
    }
}
