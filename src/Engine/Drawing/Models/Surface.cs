namespace Engine;

/// <summary>A surface under construction: points with normals, joined to triangles that run clockwise as seen from outside.</summary>
internal sealed class Surface
{
    public List<Vector3> Points { get; private set; } = [];

    public List<Vector3> Normals { get; private set; } = [];

    public List<int> Triangles { get; } = [];

    /// <summary>For striped surfaces: which of two colours each point has.</summary>
    public List<bool>? Stripes { get; set; }

    public int Add(Vector3 point, Vector3 normal)
    {
        Points.Add(point);
        Normals.Add(normal);
        return Points.Count - 1;
    }

    /// <summary>Adds a triangle, unless it has no area.</summary>
    public void Triangle(int a, int b, int c)
    {
        if (Vector3.Cross(Points[b] - Points[a], Points[c] - Points[a]).Length() > 1e-9f)
        {
            Triangles.Add(a);
            Triangles.Add(b);
            Triangles.Add(c);
        }
    }

    public void Quad(int a, int b, int c, int d)
    {
        Triangle(a, b, c);
        Triangle(a, c, d);
    }

    public Surface Map(Func<Vector3, Vector3> point, Func<Vector3, Vector3>? normal = null)
    {
        Points = Points.ConvertAll(p => point(p));
        Normals = Normals.ConvertAll(n => (normal ?? point)(n));
        return this;
    }

    /// <summary>Turns every triangle to the side to which its normals point.</summary>
    public Surface FaceNormals()
    {
        for (int i = 0; i < Triangles.Count; i += 3)
        {
            (int a, int b, int c) = (Triangles[i], Triangles[i + 1], Triangles[i + 2]);
            if (Vector3.Dot(Vector3.Cross(Points[b] - Points[a], Points[c] - Points[a]), Normals[a] + Normals[b] + Normals[c]) < 0)
            {
                (Triangles[i + 1], Triangles[i + 2]) = (c, b);
            }
        }
        return this;
    }

    /// <summary>Solids are built upright; x and z lay them down and centre them.</summary>
    public Surface Along(char axis, float length)
    {
        if (axis is not ('x' or 'z'))
        {
            return this;
        }
        Func<Vector3, Vector3> turn = axis == 'x' ? p => new Vector3(p.Y, p.X, p.Z) : p => new Vector3(p.X, p.Z, p.Y);
        return Map(p => turn(p - new Vector3(0, length / 2, 0)), turn).FaceNormals();
    }

    /// <summary>Gives every triangle a flat normal of its own.</summary>
    public Surface Facets()
    {
        var flat = new Surface();
        for (int i = 0; i < Triangles.Count; i += 3)
        {
            (Vector3 a, Vector3 b, Vector3 c) = (Points[Triangles[i]], Points[Triangles[i + 1]], Points[Triangles[i + 2]]);
            Vector3 normal = Solids.Normal(Vector3.Cross(b - a, c - a));
            flat.Triangles.AddRange([flat.Add(a, normal), flat.Add(b, normal), flat.Add(c, normal)]);
        }
        return flat;
    }
}
