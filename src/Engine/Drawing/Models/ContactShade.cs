namespace Engine;

/// <summary>
/// Darkens the points of a model where little light gets: 24 rays from each point against the model itself and the ground.
/// Small and glowing solids throw no shade, and it never falls below 0.42: anything darker looks like dirt.
/// </summary>
internal static class ContactShade
{
    private const int Rays = 24;
    private const float Darkest = 0.42f;

    private static readonly Vector3[] s_fan = [.. Enumerable.Range(0, Rays).Select(i =>
    {
        float y = 1 - ((i + 0.5f) / Rays), r = MathF.Sqrt(1 - (y * y)), a = i * 2.39996f;
        return new Vector3(r * MathF.Cos(a), y, r * MathF.Sin(a));
    })];

    /// <summary>How light each vertex is, node by node.</summary>
    public static float[] Measure(ModelData model, List<List<bool>> casts, bool isOnGround)
    {
        (MeshVertex[] vertices, int[] triangles) = model.Merge();
        if (vertices.Length == 0)
        {
            return [];
        }
        bool[] throws = [.. casts.SelectMany(node => node)];
        var grid = new TriangleGrid(vertices, triangles, throws);
        var shades = new float[vertices.Length];
        Parallel.For(0, vertices.Length, () => new TriangleGrid.Search(grid), (i, _, search) =>
        {
            shades[i] = ShadeAt(vertices[i], grid, search, isOnGround);
            return search;
        }, _ => { });
        return shades;
    }

    public static void Apply(ModelData model, float[] shades)
    {
        int next = 0;
        foreach (ModelNode node in model.Nodes)
        {
            for (int i = 0; i < node.Vertices.Count; i++)
            {
                MeshVertex vertex = node.Vertices[i];
                vertex.Shade = (byte)MathF.Round(shades[next++] * 255);
                node.Vertices[i] = vertex;
            }
        }
    }

    private static float ShadeAt(MeshVertex vertex, TriangleGrid grid, TriangleGrid.Search search, bool isOnGround)
    {
        Vector3 n = Solids.Normal(new Vector3(vertex.NormalX, vertex.NormalY, vertex.NormalZ));
        Vector3 u = Solids.Normal(Vector3.Cross(Math.Abs(n.Y) < 0.9f ? Vector3.UnitY : Vector3.UnitX, n)), v = Vector3.Cross(n, u);
        Vector3 origin = vertex.Position + (n * 0.012f * grid.Scale);
        float open = 0, all = 0;
        foreach (Vector3 ray in s_fan)
        {
            Vector3 way = (u * ray.X) + (n * ray.Y) + (v * ray.Z);
            float free = search.Distance(origin, way);
            if (isOnGround && way.Y < -0.01f)
            {
                free = Math.Min(free, Math.Max(0, origin.Y / -way.Y) + (grid.Reach * 0.35f));
            }
            open += ray.Y * Math.Min(1, free / grid.Reach);
            all += ray.Y;
        }
        return Math.Max(Darkest, MathF.Pow(open / all, 0.8f));
    }
}
