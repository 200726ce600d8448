/*
 * Builds the surfaces of simple solids. Ball, Limb, Drum and Ring only draw a profile and leave
 * the rest to Lathe, which turns it about the Y axis. Tube and Hull lay out rings of equal point
 * count through Oval and have Skin join them, while Panel flattens its points and goes through
 * Slab, which extrudes an outline by way of Outlines. Box has two builders of its own. Points are
 * added before the triangles that name them by index, and FaceNormals, where it is called, comes
 * after both.
 */
namespace Engine;

/// <summary>The simple solids that models are made of.</summary>
internal static class Solids
{
    /// <summary>The vector with length 1; up when it has none.</summary>
    public static Vector3 Normal(Vector3 v)
    {
        float length = v.Length();
        return length > 1e-9f ? v / length : Vector3.UnitY;
    }

    /// <summary>A box. A bevel is one extra face an edge; it looks round because both its ends keep the normals of the big faces.</summary>
    public static Surface Box(Vector3 size, float bevel, float round, Vector2 taper)
    {
        Vector3 half = size / 2;
        // Round wins over bevel when both are given. The cap keeps the flat faces from vanishing:
        // a box 0.04 thick has a half of 0.02, so a bevel of 0.03 becomes 0.0196.
        float edge = Math.Min(round > 0 ? round : bevel, 0.98f * Math.Min(half.X, Math.Min(half.Y, half.Z)));
        var narrowing = new Narrowing(size.Y, taper);
        return round > 0 ? RoundBox(half, edge, narrowing) : BevelledBox(half, edge, narrowing);
    }

    /// <summary>A profile of radii and heights turned about the axis. Corners sharper than the crease stay hard.</summary>
    public static Surface Lathe(IReadOnlyList<Vector2> profile, int sides, float crease = 38, int smooth = 0, Vector2? lobes = null)
    {
        // Sampled radii are held at 0 or more, so a smoothed profile cannot cross the axis.
        List<Vector2> points = [.. smooth > 1 ? Splines.Sample(profile, smooth).Select(p => new Vector2(Math.Max(0, p.X), p.Y)) : profile];
        // The sum is positive when the profile climbs on its outer side: (1, 0) to (1, 2) gives 4.
        // A negative one is reversed, because LatheRows takes the outward side from the direction
        // of travel.
        float area = 0;
        for (int i = 1; i < points.Count; i++)
        {
            area += (points[i].X + points[i - 1].X) * (points[i].Y - points[i - 1].Y);
        }
        if (area < 0)
        {
            points.Reverse();
        }
        var surface = new Surface();
        List<LatheRow> rows = LatheRows(points, crease);
        int[] first = [.. rows.Select(row => AddLatheRow(surface, row, sides, lobes))];
        for (int r = 0; r + 1 < rows.Count; r++)
        {
            // At a crease two rows share one place, the lower without JoinsAbove and the upper
            // without JoinsBelow, so no empty band is laid between them.
            for (int c = 0; c < sides && rows[r].JoinsAbove && rows[r + 1].JoinsBelow; c++)
            {
                // The last column joins the first again, so the seam needs no doubled points.
                int d = (c + 1) % sides;
                surface.Quad(first[r] + c, first[r + 1] + c, first[r + 1] + d, first[r] + d);
            }
        }
        return surface.FaceNormals();
    }

    public static Surface Ball(Vector3 size, int sides, float cutLow = -1, float cutHigh = 1)
    {
        // Rows follow the sides: 16 sides give 8.8, so 9 rows from pole to pole. The cuts are
        // heights on a ball of radius 1 and must lie from -1 to 1 for the arcsine.
        int rows = Math.Max(sides > 3 ? 3 : 2, (int)MathF.Round(sides * 0.55f));
        float low = MathF.Asin(cutLow), high = MathF.Asin(cutHigh);
        var profile = new List<Vector2>();
        for (int i = 0; i <= rows; i++)
        {
            float t = low + ((high - low) * i / rows);
            // At the poles the cosine is only nearly 0 in floats, so the radius is set to 0 to put
            // the point right on the axis.
            profile.Add(new Vector2(Math.Abs(t) > 1.5707f ? 0 : MathF.Cos(t), MathF.Sin(t)));
        }
        // A cut leaves an open rim; a point on the axis at the same height closes it with a flat
        // lid.
        if (cutLow > -1)
        {
            profile.Insert(0, new Vector2(0, cutLow));
        }
        if (cutHigh < 1)
        {
            profile.Add(new Vector2(0, cutHigh));
        }
        Vector3 half = size / 2;
        // Points stretch with the half size, but normals are divided by it, otherwise they would
        // not stand upright on a squashed ball.
        return Lathe(profile, sides, crease: 50).Map(p => p * half, n => Normal(n / half));
    }

    /// <summary>A capsule with two radii, whose ends are rounded in so many steps.</summary>
    public static Surface Limb(Vector3 from, Vector3 to, float r, float r2, int sides, int steps)
    {
        Vector3 axis = to - from;
        // Lean is the angle at which the straight side touches both end balls. Radii 0.3 and 0.1
        // at a distance of 0.4 give 0.5, so 30 degrees: the first ball is drawn from -90 to 30,
        // the second from 30 to 90. The clamp covers one ball lying inside the other.
        float length = axis.Length(), lean = MathF.Asin(Math.Clamp((r - r2) / Math.Max(length, 1e-6f), -1, 1));
        var profile = new List<Vector2>();
        for (int i = 0; i <= steps; i++)
        {
            float t = (-MathF.PI / 2) + (((MathF.PI / 2) + lean) * i / steps);
            profile.Add(new Vector2(i > 0 ? r * MathF.Cos(t) : 0, r * MathF.Sin(t)));
        }
        for (int i = 0; i <= steps; i++)
        {
            float t = lean + (((MathF.PI / 2) - lean) * i / steps);
            profile.Add(new Vector2(i < steps ? r2 * MathF.Cos(t) : 0, length + (r2 * MathF.Sin(t))));
        }
        // The second axis comes from Z, or from X when the limb runs nearly along Z, where the
        // cross product would shrink towards zero.
        Vector3 y = Normal(axis), x = Normal(Vector3.Cross(y, Math.Abs(y.Z) < 0.9f ? Vector3.UnitZ : Vector3.UnitX)), z = Vector3.Cross(x, y);
        Vector3 Turn(Vector3 v) => (x * v.X) + (y * v.Y) + (z * v.Z);
        // Points are turned and moved, normals only turned, as a direction has no place.
        return Lathe(profile, sides, crease: 70).Map(p => Turn(p) + from, Turn);
    }

    public static Surface Drum(float r, float r2, float height, float bevel, int sides)
    {
        // The limits keep the two bevels from meeting halfway up and leave some flat on the larger
        // end.
        float edge = Math.Min(bevel, Math.Min(height * 0.45f, Math.Max(r, r2) * 0.6f));
        // A 45 degree bevel falls under the crease of 60 and is shaded into its neighbours, while
        // an unbevelled rim of 90 degrees stays hard.
        return Lathe([Vector2.Zero, .. Rim(r, 0, 1), .. Rim(r2, height, -1), new Vector2(0, height)], sides, crease: 60);

        IEnumerable<Vector2> Rim(float radius, float y, int sign)
        {
            // Without a radius the end is a tip, and the point on the axis already stands for it.
            if (radius <= 0)
            {
                return [];
            }
            if (edge <= 0.0005f || radius <= edge)
            {
                return [new Vector2(radius, y)];
            }
            // The order follows the profile: at the bottom outwards and then up, at the top up and
            // then inwards.
            return sign > 0 ? [new Vector2(radius - edge, y), new Vector2(radius, y + edge)] : [new Vector2(radius, y - edge), new Vector2(radius - edge, y)];
        }
    }

    public static Surface Ring(float r, float thick, int sides, int corners, float flat)
    {
        // One point more than corners repeats the first and closes the loop.
        Vector2[] profile = [.. Enumerable.Range(0, corners + 1).Select(i => i * 2 * MathF.PI / corners)
            .Select(t => new Vector2(r + (MathF.Cos(t) * thick / 2), MathF.Sin(t) * thick / 2 * flat))];
        // In an unflattened ring, 5 corners turn by 72 degrees and stay hard, while 6 turn by 60
        // and are smoothed.
        return Lathe(profile, sides, crease: 70);
    }

    /// <summary>A pipe along a smooth path, its radius changing along it.</summary>
    public static Surface Tube(IReadOnlyList<Vector3> path, IReadOnlyList<float> radii, int sides, int steps, float flat, float square, int stripes, bool open)
    {
        List<Vector3> points = Splines.Sample(path, steps);
        int last = points.Count - 1;
        // RingAt carries this direction on from ring to ring, so that the tube does not twist.
        // Rings must therefore be made in order along the path. Starting off Y for a steep path
        // keeps the first cross product from shrinking towards zero.
        Vector3 up = Math.Abs(Direction(0).Y) > 0.95f ? Vector3.UnitZ : Vector3.UnitY;
        bool capStart = !open && Radius(0) > 0.004f, capEnd = !open && Radius(last) > 0.004f;
        var rings = new List<Vector3[]>();
        if (capStart)
        {
            rings.AddRange(Bulge(0, -1));
        }
        for (int i = 0; i <= last; i++)
        {
            rings.Add(RingAt(points[i], Direction(i), Radius(i)));
        }
        if (capEnd)
        {
            // Bulge lists its rings from the tip inwards, so at the end they are reversed to run
            // outwards.
            rings.AddRange(Bulge(last, 1).Reverse());
        }
        int before = capStart ? 2 : 0;
        // Bands are counted from the first ring after the cap, and odd ones are striped. With last
        // 8, 4 stripes and a cap, ring 2 gives band 0 and ring 4 gives 2.001 / 8 * 4, so band 1.
        // The 0.001 keeps rounding from falling just short of a border, and the clamp adds the
        // caps to the outer bands.
        return Skin(rings, stripes == 0 ? null : r => Math.Clamp((int)MathF.Floor((r - before + 0.001f) / last * stripes), 0, stripes - 1) % 2 == 1);

        float Radius(int i)
        {
            // The radii are spread evenly over the sampled points: with three radii and last 8,
            // point 6 gives 1.5, halfway between the second and the third.
            float t = (float)i / last * (radii.Count - 1);
            // Held one short of the end, so that j + 1 exists at the last point too.
            int j = Math.Min(Math.Max(0, radii.Count - 2), (int)t);
            return Math.Max(0.001f, radii.Count < 2 ? radii[0] : radii[j] + ((radii[j + 1] - radii[j]) * (t - j)));
        }

        // Taken across both neighbours for a smooth bend; at the ends the point itself stands in
        // for the missing one.
        Vector3 Direction(int i) => Normal(points[Math.Min(last, i + 1)] - points[Math.Max(0, i - 1)]);

        Vector3[] RingAt(Vector3 centre, Vector3 direction, float radius)
        {
            Vector3 x = Normal(Vector3.Cross(up, direction));
            up = Normal(Vector3.Cross(direction, x));
            Vector3 y = up;
            return Oval(sides, square, 0, (u, v) => centre + (x * u * radius) + (y * v * radius * flat));
        }

        Vector3[][] Bulge(int i, int sign)
        {
            float reach = sign * Radius(i) * Math.Min(1, flat + 0.2f);
            // The tip is a full ring with radius 0, because Skin needs the same number of points
            // in each ring. The second, at 0.7 out and 0.7 wide, lies close to a round cap.
            return [RingAt(points[i] + (Direction(i) * reach), Direction(i), 0), RingAt(points[i] + (Direction(i) * reach * 0.7f), Direction(i), Radius(i) * 0.7f)];
        }
    }

    /// <summary>A body through cross-sections, each with z, y, width and height.</summary>
    public static Surface Hull(IReadOnlyList<Vector4> sections, int sides, int steps, float square, float cap)
    {
        List<Vector4> points = Splines.Sample(sections, steps);
        // Sections may run either way along z; the sign makes both caps bulge outwards.
        int sign = Math.Sign(points[^1].X - points[0].X);
        return Skin([.. End(points[0], -sign), .. points.Select(section => RingAt(section, 1, 0)), .. End(points[^1], sign).Reverse()], null);

        // The shift of half a place sets four sides at 45, 135, 225 and 315 degrees, so such a
        // body has a flat top instead of an edge.
        Vector3[] RingAt(Vector4 s, float share, float shift) => Oval(sides, square, 0.5f, (u, v) =>
            new Vector3(u * Math.Max(s.Z, 0.002f) / 2 * share, s.Y + (v * Math.Max(s.W, 0.002f) / 2 * share), s.X + shift));

        Vector3[][] End(Vector4 s, int way)
        {
            // The smaller measure sets the bulge: width 0.4, height 0.2 and cap 0.25 reach 0.025
            // beyond the section.
            float reach = way * cap * Math.Min(s.Z, s.W) / 2;
            return s.Z <= 0.01f ? [] : [RingAt(s, 0, reach), RingAt(s, 0.6f, 0.92f * reach), RingAt(s, 0.88f, 0.55f * reach)];
        }
    }

    /// <summary>An outline pushed to a thickness along an axis.</summary>
    public static Surface Slab(IReadOnlyList<Vector2> outline, float depth, float bevel, float round, char axis)
    {
        List<Vector2> points = [.. outline];
        // Clockwise outlines are turned round first, since Outlines reckons outward directions and
        // ears counter-clockwise.
        if (Area(points) < 0)
        {
            points.Reverse();
        }
        if (round > 0)
        {
            points = Outlines.Round(points, round);
        }
        Surface surface = Outlines.Extrude(points, depth / 2, bevel);
        if (axis != 'z')
        {
            // Swapping two coordinates mirrors the slab and so reverses the winding of its
            // triangles; FaceNormals runs after the swap.
            surface.Map(axis == 'x' ? p => new Vector3(p.Z, p.Y, p.X) : p => new Vector3(p.X, p.Z, p.Y));
        }
        return surface.FaceNormals();
    }

    /// <summary>A flat sheet through points in space.</summary>
    public static Surface Panel(IReadOnlyList<Vector3> points, float thick, float bevel)
    {
        Vector3 origin = points[0], x = Normal(points[1] - origin), normal = default;
        for (int i = 1; i < points.Count - 1; i++)
        {
            // Adding up the whole fan still gives a normal when the first three points lie on one
            // line or the sheet is slightly bent.
            normal += Vector3.Cross(points[i] - origin, points[i + 1] - origin);
        }
        normal = Normal(normal);
        Vector3 y = Vector3.Cross(normal, x);
        Vector3 Turn(Vector3 v) => (x * v.X) + (y * v.Y) + (normal * v.Z);
        // The points are laid flat in the plane's own x and y, extruded there and turned back. The
        // bevel stays under half the thickness: a sheet of 0.02 allows 0.009.
        return Slab([.. points.Select(p => new Vector2(Vector3.Dot(p - origin, x), Vector3.Dot(p - origin, y)))], thick, Math.Min(bevel, thick * 0.45f), 0, 'z')
            .Map(p => Turn(p) + origin, Turn).FaceNormals();
    }

    /// <summary>
    /// Gives twice the area, positive when counter-clockwise; Slab uses only the sign.
    /// </summary>
    private static float Area(List<Vector2> points)
    {
        float area = 0;
        for (int i = 0; i < points.Count; i++)
        {
            Vector2 p = points[i], q = points[(i + 1) % points.Count];
            area += (p.X * q.Y) - (q.X * p.Y);
        }
        return area;
    }

    /// <summary>Rings of points joined to a skin, whose normals come from the skin itself.</summary>
    private static Surface Skin(List<Vector3[]> rings, Func<int, bool>? stripe)
    {
        // The first ring sets the number of sides for the whole skin, so the others must be as
        // long.
        int count = rings.Count, sides = rings[0].Length;
        var surface = new Surface { Stripes = stripe is null ? null : [] };
        int[] low = Row(0, stripe?.Invoke(0) ?? false);
        for (int r = 0; r < count - 1; r++)
        {
            // Where the stripe changes, the ring is added a second time with the new flag, so that
            // the colours meet sharply. Its normals come out the same, and the shading stays
            // smooth.
            if (stripe is not null && r > 0 && stripe(r) != stripe(r - 1))
            {
                low = Row(r, stripe(r));
            }
            int[] high = Row(r + 1, stripe?.Invoke(r) ?? false);
            for (int c = 0; c < sides; c++)
            {
                int d = (c + 1) % sides;
                surface.Quad(low[c], low[d], high[d], high[c]);
            }
            low = high;
        }
        // Adds up six times the signed volume. Below zero the rings ran the other way round and
        // the normals point inwards, so they are turned before FaceNormals.
        float volume = 0;
        for (int i = 0; i < surface.Triangles.Count; i += 3)
        {
            volume += Vector3.Dot(surface.Points[surface.Triangles[i]], Vector3.Cross(surface.Points[surface.Triangles[i + 1]], surface.Points[surface.Triangles[i + 2]]));
        }
        return volume < 0 ? surface.Map(p => p, n => -n).FaceNormals() : surface;

        // Wraps round the ring, so column -1 is the last one and column sides is the first.
        Vector3 At(int r, int c) => rings[r][(c + sides) % sides];

        int[] Row(int r, bool striped) => [.. Enumerable.Range(0, sides).Select(c =>
        {
            // One flag goes in for each point, which keeps Stripes in step with Points.
            surface.Stripes?.Add(striped);
            return surface.Add(rings[r][c], NormalAt(r, c));
        })];

        Vector3 NormalAt(int r, int c)
        {
            Vector3 normal = default;
            // Looks at the bands below and above the ring; the first and last ring have only one.
            for (int i = Math.Max(0, r - 1); i <= Math.Min(r, count - 2); i++)
            {
                for (int j = c - 1; j <= c; j++)
                {
                    // The cross product of a quad's diagonals grows with its area, so large quads
                    // count for more. The corner order matches that of the quads laid in Skin.
                    normal += Vector3.Cross(At(i + 1, j + 1) - At(i, j), At(i + 1, j) - At(i, j + 1));
                }
            }
            return Normal(normal);
        }
    }

    private static Vector3[] Oval(int sides, float square, float shift, Func<float, float, Vector3> place)
    {
        var points = new Vector3[sides];
        for (int k = 0; k < sides; k++)
        {
            (float sin, float cos) = MathF.SinCos((k + shift) / sides * 2 * MathF.PI);
            points[k] = place(Squared(cos), Squared(sin));
        }
        return points;

        // A square of 2 gives a plain ellipse and more gives boxier shapes: at 45 degrees 0.707
        // stays as it is for 2 and becomes 0.841 for 4. The sign is kept apart because a negative
        // number has no real fractional power.
        float Squared(float v) => MathF.Sign(v) * MathF.Pow(Math.Abs(v), 2 / square);
    }

    private static Surface RoundBox(Vector3 half, float edge, Narrowing narrowing)
    {
        (int C, int O)[] corners = [(-1, 1), (-1, 0), (1, 0), (1, 1)];
        var surface = new Surface();
        for (int face = 0; face < 6; face++)
        {
            (int axis, int sign) = (face / 2, ((face % 2) * 2) - 1);
            (int u, int v) = ((axis + 1) % 3, (axis + 2) % 3);
            // A face has 4 by 4 points: the middle square is flat, and the strips around it are
            // its share of the rounding.
            var ids = new int[16];
            for (int i = 0; i < 16; i++)
            {
                ((int cu, int ou), (int cv, int ov)) = (corners[i / 4], corners[i % 4]);
                // With O at 0 the normal points straight out, with 1 it leans halfway to the next
                // face. That face arrives at the same place and normal, so no seam shows.
                Vector3 normal = Normal(Point(axis, sign, u, cu * ou, v, cv * ov));
                // The point lies at distance edge from a corner of a box that is smaller by edge
                // on all sides.
                Vector3 p = Point(axis, sign * (half[axis] - edge), u, cu * (half[u] - edge), v, cv * (half[v] - edge)) + (normal * edge);
                ids[i] = surface.Add(narrowing.Apply(p), narrowing.Lean(p, normal));
            }
            for (int i = 0; i < 3; i++)
            {
                for (int j = 0; j < 3; j++)
                {
                    surface.Quad(ids[(i * 4) + j], ids[(i * 4) + j + 4], ids[(i * 4) + j + 5], ids[(i * 4) + j + 1]);
                }
            }
        }
        return surface.FaceNormals();
    }

    private static Surface BevelledBox(Vector3 half, float edge, Narrowing narrowing)
    {
        var surface = new Surface();
        var at = new Dictionary<Vector3, int[]>();              // each corner's three points, one for each face
        for (int face = 0; face < 6; face++)
        {
            (int axis, int sign) = (face / 2, ((face % 2) * 2) - 1);
            (int u, int v) = ((axis + 1) % 3, (axis + 2) % 3);
            (int A, int C)[] around = [(-1, -1), (1, -1), (1, 1), (-1, 1)];
            Vector3[] points = [.. around.Select(corner => narrowing.Apply(Point(axis, sign * half[axis], u, corner.A * (half[u] - edge), v, corner.C * (half[v] - edge))))];
            // Taken from the narrowed points, so it follows the slope of a tapered side; the next
            // step turns it outwards.
            Vector3 normal = Normal(Vector3.Cross(points[2] - points[0], points[3] - points[1]));
            normal = normal[axis] * sign < 0 ? -normal : normal;
            int[] ids = new int[4];
            for (int i = 0; i < 4; i++)
            {
                // The key holds only -1 and 1, so the three faces at a corner find the same entry
                // exactly, without rounding.
                Vector3 corner = Point(axis, sign, u, around[i].A, v, around[i].C);
                ids[i] = surface.Add(points[i], normal);
                (at.TryGetValue(corner, out int[]? own) ? own : at[corner] = new int[3])[axis] = ids[i];
            }
            surface.Quad(ids[0], ids[1], ids[2], ids[3]);
        }
        // With next to no bevel the faces already meet, and strips between them would have no
        // area.
        if (edge > 0.0005f)
        {
            for (int axis = 0; axis < 3; axis++)
            {
                (int u, int v) = ((axis + 1) % 3, (axis + 2) % 3);
                foreach ((int su, int sv) in ((int, int)[])[(-1, -1), (-1, 1), (1, -1), (1, 1)])
                {
                    // For an edge along axis, a and b are its two ends; entries u and v are the
                    // points on the two faces that meet there.
                    int[] a = at[Point(axis, -1, u, su, v, sv)], b = at[Point(axis, 1, u, su, v, sv)];
                    surface.Quad(a[u], a[v], b[v], b[u]);
                }
            }
            foreach (int[] corner in at.Values)
            {
                surface.Triangle(corner[0], corner[1], corner[2]);
            }
        }
        // Strips and corners are added in one fixed order whichever way they face, so FaceNormals
        // has to come last.
        return surface.FaceNormals();
    }

    /// <remarks>Not by the vector's own indexer: optimised, it loses one of three parts that are set one after the other.</remarks>
    private static Vector3 Point(int axis, float a, int u, float b, int v, float c)
    {
        // The three indexes must be 0, 1 and 2 in some order: axis 1 with 5, u 2 with 6 and v 0
        // with 7 give (7, 5, 6).
        Span<float> parts = stackalloc float[3];
        (parts[axis], parts[u], parts[v]) = (a, b, c);
        return new Vector3(parts);
    }

    private static int AddLatheRow(Surface surface, LatheRow row, int sides, Vector2? lobes)
    {
        int first = surface.Points.Count;
        for (int c = 0; c < sides; c++)
        {
            // Lobes hold a count and a depth: (6, 0.2) keeps the full radius at 0 and 60 degrees
            // and dents it to 0.8 at 30.
            float t = c * 2 * MathF.PI / sides, r = row.Point.X * (lobes is { } l ? 1 - (l.Y * Math.Abs(MathF.Sin(t * l.X / 2))) : 1);
            (float sin, float cos) = MathF.SinCos(t);
            // On the axis the points fall together, so they share a normal straight up or down
            // instead of fanning out.
            Vector3 normal = row.Point.X < 1e-6f ? new Vector3(0, row.Normal.Y < 0 ? -1 : 1, 0) : new Vector3(row.Normal.X * cos, row.Normal.Y, row.Normal.X * sin);
            surface.Add(new Vector3(r * cos, row.Point.Y, r * sin), normal);
        }
        return first;
    }

    /// <summary>Long stretches keep their normals; at a sharp corner there are two rows.</summary>
    private static List<LatheRow> LatheRows(List<Vector2> points, float crease)
    {
        (Vector2 Out, float Weight)[] sides = new (Vector2, float)[points.Count - 1];
        for (int i = 0; i < sides.Length; i++)
        {
            Vector2 way = points[i + 1] - points[i];
            float length = way.Length() is > 0 and var l ? l : 1;
            // The weight is the length squared: beside a stretch of 0.4, a bevel of 0.04 counts
            // 0.0016 against 0.16, so the shared normal stays close to the long one's.
            sides[i] = (new Vector2(way.Y, -way.X) / length, length * length);
        }
        var rows = new List<LatheRow> { new(points[0], sides[0].Out, false, true) };
        for (int i = 1; i < points.Count - 1; i++)
        {
            (Vector2 below, float weightBelow) = sides[i - 1];
            (Vector2 above, float weightAbove) = sides[i];
            // A larger cosine means a smaller turn, so this branch takes the corners gentler than
            // the crease.
            if (Vector2.Dot(below, above) > MathF.Cos(crease * Maths.DegreesToRadians))
            {
                Vector2 both = (below * weightBelow) + (above * weightAbove);
                rows.Add(new LatheRow(points[i], both / (both.Length() is > 0 and var l ? l : 1), true, true));
            }
            else
            {
                rows.Add(new LatheRow(points[i], below, true, false));
                rows.Add(new LatheRow(points[i], above, false, true));
            }
        }
        rows.Add(new LatheRow(points[^1], sides[^1].Out, true, false));
        return rows;
    }

    /// <summary>
    /// The normal lies in the profile's plane, X away from the axis and Y up. The flags tell Lathe
    /// on which sides a band may be laid.
    /// </summary>
    private readonly record struct LatheRow(Vector2 Point, Vector2 Normal, bool JoinsBelow, bool JoinsAbove);

    /// <summary>Makes a box narrower or wider towards its top.</summary>
    private readonly struct Narrowing(float height, Vector2 top)
    {
        /// <summary>
        /// The share is 1 at the bottom, where y is minus half the height, and top at the upper
        /// end; a top of 0.5 gives 0.75 in the middle.
        /// </summary>
        private Vector2 At(float y) => Vector2.One + ((top - Vector2.One) * ((y / height) + 0.5f));

        public Vector3 Apply(Vector3 p)
        {
            Vector2 share = At(p.Y);
            return new Vector3(p.X * share.X, p.Y, p.Z * share.Y);
        }

        /// <summary>
        /// Expects the point as it was before Apply. Where the box narrows upwards, the side
        /// normals are tipped up to suit the slope.
        /// </summary>
        public Vector3 Lean(Vector3 p, Vector3 normal)
        {
            Vector2 share = At(p.Y);
            float slope = ((top.X - 1) / height * p.X * normal.X) + ((top.Y - 1) / height * p.Z * normal.Z);
            return Normal(new Vector3(normal.X / share.X, normal.Y - slope, normal.Z / share.Y));
        }
    }
}
