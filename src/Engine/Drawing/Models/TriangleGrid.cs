/*
 * Measures how far short rays get before they hit a mesh. The constructor sizes the cells by the
 * model's extent and enters each casting triangle in the cells that its bounding box touches. A
 * Search then steps along a ray, tests the triangles listed in the cells it passes and keeps the
 * nearest hit. The grid stays unchanged once built, so searches can share it, while each keeps its
 * own marks.
 */
namespace Engine;

/// <summary>Triangles sorted into the cells of a grid, to find quickly what a short ray meets.</summary>
internal sealed class TriangleGrid
{
    private readonly Vector3 m_low;
    private readonly float m_cell;
    private readonly int m_width;
    private readonly int m_height;
    private readonly int m_depth;
    /// <summary>
    /// Keyed by the flattened cell number; cells without triangles have no entry.
    /// </summary>
    private readonly Dictionary<int, List<int>> m_members = [];
    private readonly Vector3[] m_corners;
    private readonly int m_count;

    public TriangleGrid(MeshVertex[] vertices, int[] triangles, bool[] casts)
    {
        m_low = vertices.Aggregate(vertices[0].Position, (low, vertex) => Vector3.Min(low, vertex.Position));
        Vector3 high = vertices.Aggregate(vertices[0].Position, (most, vertex) => Vector3.Max(most, vertex.Position));
        Vector3 far = Vector3.Max(Vector3.Abs(m_low), Vector3.Abs(high)) / 3.2f;
        // The coordinate farthest from the origin decides: at 6.4, Scale is 2, cells are 0.32 wide
        // and Reach is 1.1.
        Scale = Math.Max(1, Math.Max(far.X, Math.Max(far.Y, far.Z)));
        (m_cell, Reach) = (0.16f * Scale, 0.55f * Scale);
        (m_width, m_height, m_depth) = (Cells(high.X - m_low.X), Cells(high.Y - m_low.Y), Cells(high.Z - m_low.Z));
        m_count = triangles.Length / 3;
        m_corners = [.. triangles.Select(i => vertices[i].Position)];
        for (int i = 0; i < m_count; i++)
        {
            // Triangles left out here keep their number, so that i fits m_corners and m_seen
            // alike.
            if (casts[i])
            {
                AddTriangle(i);
            }
        }
    }

    /// <summary>How much larger than a kart the model is.</summary>
    public float Scale { get; }

    /// <summary>How far rays go.</summary>
    public float Reach { get; }

    /// <summary>
    /// The extra cell holds points on the far edge: a length of exactly two cells leads to index 2,
    /// which needs three cells.
    /// </summary>
    private int Cells(float length) => (int)MathF.Ceiling(length / m_cell) + 1;

    private void AddTriangle(int i)
    {
        Vector3 a = m_corners[i * 3], b = m_corners[(i * 3) + 1], c = m_corners[(i * 3) + 2];
        Vector3 from = (Vector3.Min(a, Vector3.Min(b, c)) - m_low) / m_cell, to = (Vector3.Max(a, Vector3.Max(b, c)) - m_low) / m_cell;
        // The casts round down, since no corner lies below m_low.
        for (int x = (int)from.X; x <= (int)to.X; x++)
        {
            for (int y = (int)from.Y; y <= (int)to.Y; y++)
            {
                for (int z = (int)from.Z; z <= (int)to.Z; z++)
                {
                    int cell = (((z * m_height) + y) * m_width) + x;
                    if (!m_members.TryGetValue(cell, out List<int>? members))
                    {
                        m_members.Add(cell, members = []);
                    }
                    members.Add(i);
                }
            }
        }
    }

    /// <summary>Asks the grid; each thread has one of its own.</summary>
    public sealed class Search(TriangleGrid grid)
    {
        private readonly int[] m_seen = new int[grid.m_count];
        private int m_turn;

        /// <summary>How far a ray goes before it meets a triangle, at most the grid's reach.</summary>
        public float Distance(Vector3 origin, Vector3 way)
        {
            float best = grid.Reach;
            int last = -1;
            // A new turn makes the marks in m_seen stale without clearing them; a triangle listed
            // in several cells is tested once per ray.
            m_turn++;
            // q is a distance only if way has length 1. The walk ends once it is more than a
            // cell's width past the nearest hit.
            for (float q = 0; q <= grid.Reach + grid.m_cell && q <= best + grid.m_cell; q += grid.m_cell * 0.6f)
            {
                Vector3 place = (origin + (way * q) - grid.m_low) / grid.m_cell;
                (int x, int y, int z) = ((int)MathF.Floor(place.X), (int)MathF.Floor(place.Y), (int)MathF.Floor(place.Z));
                int cell = (((z * grid.m_height) + y) * grid.m_width) + x;
                // Without the range checks, x = m_width in one row would share its number with x =
                // 0 in the next.
                if (x < 0 || y < 0 || z < 0 || x >= grid.m_width || y >= grid.m_height || z >= grid.m_depth || cell == last || !grid.m_members.TryGetValue(cell, out List<int>? members))
                {
                    continue;
                }
                last = cell;
                foreach (int i in members)
                {
                    if (m_seen[i] != m_turn)
                    {
                        m_seen[i] = m_turn;
                        best = Math.Min(best, Meet(i, origin, way));
                    }
                }
            }
            return best;
        }

        private float Meet(int i, Vector3 origin, Vector3 way)
        {
            Vector3 a = grid.m_corners[i * 3], u = grid.m_corners[(i * 3) + 1] - a, v = grid.m_corners[(i * 3) + 2] - a;
            // Möller-Trumbore test: x and y are the hit's weights along the edges u and v, t its
            // distance along way. A determinant near zero means that the ray runs parallel to the
            // triangle; its sign is not checked, so both sides count.
            Vector3 h = Vector3.Cross(way, v);
            float determinant = Vector3.Dot(u, h);
            if (Math.Abs(determinant) < 1e-12f)
            {
                return float.MaxValue;
            }
            Vector3 s = origin - a, q = Vector3.Cross(s, u);
            float x = Vector3.Dot(s, h) / determinant, y = Vector3.Dot(way, q) / determinant, t = Vector3.Dot(v, q) / determinant;
            // The lower limit on t keeps a ray that starts on a triangle from meeting it at once;
            // MaxValue leaves the best distance as it is.
            return x < 0 || x > 1 || y < 0 || x + y > 1 || t <= 1e-4f ? float.MaxValue : t;
        }
    }
}
