/*
 * Turns flat outlines into plates: Round softens the corners of a point list, and Extrude gives
 * such a list thickness and bevels. Extrude shrinks the outline by the bevel, has Triangulate cut
 * the shrunken shape into triangles, uses them for front and back, and joins both through the side
 * walls. Points must run counter-clockwise, because the outward directions and the ear test depend
 * on it.
 */
namespace Engine;

/// <summary>Flat outlines, counter-clockwise, and what is made of them.</summary>
internal static class Outlines
{
    /// <summary>Rounds all corners.</summary>
    public static List<Vector2> Round(List<Vector2> points, float round)
    {
        var rounded = new List<Vector2>();
        int steps = round > 0.12f ? 4 : round > 0.03f ? 3 : 2;
        for (int i = 0; i < points.Count; i++)
        {
            // Corner p is the control point of a quadratic curve from a to b, so steps + 1 points
            // take its place.
            Vector2 p = points[i], a = Towards(points[(i + points.Count - 1) % points.Count]), b = Towards(points[(i + 1) % points.Count]);
            for (int j = 0; j <= steps; j++)
            {
                float t = (float)j / steps, u = 1 - t;
                rounded.Add((u * u * a) + (2 * u * t * p) + (t * t * b));
            }

            Vector2 Towards(Vector2 q)
            {
                float length = Vector2.Distance(p, q);
                // At most 45% of an edge is taken from either end, so the curves of neighbouring
                // corners cannot overlap.
                return p + ((q - p) / length * Math.Min(round, length * 0.45f));
            }
        }
        return rounded;
    }

    /// <summary>Pushes an outline to both sides of its plane, with bevelled edges.</summary>
    public static Surface Extrude(List<Vector2> points, float half, float bevel)
    {
        int count = points.Count;
        var edges = new Vector2[count];
        for (int i = 0; i < count; i++)
        {
            Vector2 way = points[(i + 1) % count] - points[i];
            // An edge along (1, 0) gets the outward direction (0, -1). An edge without length is
            // divided by 1 and keeps a zero direction.
            edges[i] = new Vector2(way.Y, -way.X) / (way.Length() is > 0 and var l ? l : 1);
        }
        (Vector2 Out, float Reach)[] corners = [.. Enumerable.Range(0, count).Select(i =>
        {
            Vector2 sum = edges[(i + count - 1) % count] + edges[i];
            float length = sum.Length() is > 0 and var l ? l : 1;
            // Half the length of the sum is the cosine of half the turn. Dividing by it moves both
            // edges in by the full bevel: a square corner has 0.707 and moves 1.41 bevels. The
            // floor of 0.35 keeps sharp spikes from moving more than about 2.9.
            return (sum / length, Math.Max(0.35f, length / 2));
        })];
        List<Vector2> inner = [.. points.Select((p, i) => p - (corners[i].Out / corners[i].Reach * bevel))];
        List<(int A, int B, int C)> faces = Triangulate(inner);
        var surface = new Surface();
        foreach (int sign in (ReadOnlySpan<int>)[1, -1])
        {
            int[] face = [.. inner.Select(p => surface.Add(new Vector3(p, sign * half), new Vector3(0, 0, sign)))];
            foreach ((int a, int b, int c) in faces)
            {
                surface.Triangle(face[a], face[b], face[c]);
            }
            for (int i = 0; i < count; i++)
            {
                int j = (i + 1) % count;
                int a = surface.Add(new Vector3(points[i], sign * (half - bevel)), Side(i, edges[i])), b = surface.Add(new Vector3(points[j], sign * (half - bevel)), Side(j, edges[i]));
                if (bevel > 0)
                {
                    surface.Quad(face[i], face[j], b, a);
                }
                // The wall spans both bevels, so it is built in the first pass only; a second one
                // would double it.
                if (sign > 0)
                {
                    surface.Quad(a, b, surface.Add(new Vector3(points[j], bevel - half), surface.Normals[b]), surface.Add(new Vector3(points[i], bevel - half), surface.Normals[a]));
                }
            }
        }
        return surface;

        // Edges that turn by less than about 30 degrees (cosine 0.866) share the corner's normal
        // and look round; others keep their own.
        Vector3 Side(int corner, Vector2 edge) =>
            new(Vector2.Dot(edges[(corner + count - 1) % count], edges[corner]) > 0.866f ? corners[corner].Out : edge, 0);
    }

    /// <summary>Cuts off one ear after the other.</summary>
    private static List<(int A, int B, int C)> Triangulate(List<Vector2> points)
    {
        List<int> left = [.. Enumerable.Range(0, points.Count)];
        var triangles = new List<(int, int, int)>();
        while (left.Count > 3)
        {
            // When no ear is found, ear is -1 and the first point left is dropped without a
            // triangle, so the loop still ends.
            int ear = left.FindIndex(b => IsEar(left.IndexOf(b))), i = Math.Max(0, ear), n = left.Count;
            if (ear >= 0)
            {
                triangles.Add((left[(i + n - 1) % n], left[i], left[(i + 1) % n]));
            }
            left.RemoveAt(i);
        }
        triangles.Add((left[0], left[1], left[2]));
        return triangles;

        float Area(int a, int b, int c) => ((points[b].X - points[a].X) * (points[c].Y - points[a].Y)) - ((points[b].Y - points[a].Y) * (points[c].X - points[a].X));

        bool IsEar(int i)
        {
            (int a, int b, int c) = (left[(i + left.Count - 1) % left.Count], left[i], left[(i + 1) % left.Count]);
            // The corner must turn left and no other remaining point may lie in or on the
            // triangle, or the cut would cross the outline.
            return Area(a, b, c) > 1e-10f && !left.Exists(k => k != a && k != b && k != c && Area(a, b, k) >= -1e-8f && Area(b, c, k) >= -1e-8f && Area(c, a, k) >= -1e-8f);
        }
    }
}
