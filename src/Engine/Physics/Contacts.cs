namespace Engine;

/// <summary>Exact distances between simple solids, and casts built on them.</summary>
public static class Contacts
{
    private const float Touching = 1e-4f;

    /// <summary>The room between two solids, negative by the depth when they overlap. Moving b by -gap * normal makes them touch.</summary>
    public static float Gap(in Solid a, in Solid b, out Vector3 normal)
    {
        if (a.IsBox && b.IsBox)
        {
            return BoxToBox(a, b, out normal);
        }
        if (a.IsBox)
        {
            float gap = RoundToBox(b, a, out normal);
            normal = -normal;
            return gap;
        }
        return b.IsBox ? RoundToBox(a, b, out normal) : RoundToRound(a, b, out normal);
    }

    /// <summary>Moves a along a unit direction; true when it touches b on the way. Starting inside counts, at distance 0.</summary>
    public static bool Cast(Solid a, Vector3 direction, float length, in Solid b, out float distance, out Vector3 normal)
    {
        Vector3 start = a.Centre;
        distance = 0;
        float gap = Gap(a, b, out normal);
        for (int i = 0; i < 64 && gap > Touching; i++)
        {
            float closing = Vector3.Dot(direction, normal);
            if (closing <= 1e-6f || (distance += gap / closing) > length)
            {
                return false;
            }
            a = a with { Centre = start + direction * distance };
            gap = Gap(a, b, out normal);
        }
        return true;
    }

    /// <summary>The point of a round solid that is nearest to another solid, on the way that the normal tells.</summary>
    public static Vector3 NearestPoint(in Solid round, in Solid other, Vector3 normal)
    {
        Vector3 point = round.Centre + (normal * round.Radius);
        if (round.Axis == default)
        {
            return point;
        }
        if (other.IsBox)
        {
            Quaternion back = Quaternion.Conjugate(other.Turn);
            return point + (round.Axis * NearestToBox(Vector3.Transform(round.Centre - other.Centre, back), Vector3.Transform(round.Axis, back), other.Half));
        }
        return point + (round.Axis * ((NearestOfLines(round.Axis * 2, other.Axis * 2, round.Centre - round.Axis - (other.Centre - other.Axis)).OnFirst * 2) - 1));
    }

    private static float RoundToRound(in Solid a, in Solid b, out Vector3 normal)
    {
        Vector3 u = a.Axis * 2, v = b.Axis * 2, r = a.Centre - a.Axis - (b.Centre - b.Axis);
        (float s, float t) = NearestOfLines(u, v, r);
        Vector3 between = v * t - u * s - r;
        float distance = between.Length();
        normal = distance > 1e-5f ? between / distance : Sideways(u, v, b.Centre - a.Centre);
        return distance - a.Radius - b.Radius;
    }

    /// <summary>The nearest points of two line segments, as shares of their lengths; r leads from the start of the second to that of the first.</summary>
    private static (float OnFirst, float OnSecond) NearestOfLines(Vector3 u, Vector3 v, Vector3 r)
    {
        float uu = u.LengthSquared(), vv = v.LengthSquared(), uv = Vector3.Dot(u, v), ur = Vector3.Dot(u, r), vr = Vector3.Dot(v, r);
        float slant = uu * vv - uv * uv;
        float s = slant > 1e-6f * uu * vv ? Math.Clamp((uv * vr - ur * vv) / slant, 0, 1) : 0;
        float t = vv > 0 ? (uv * s + vr) / vv : 0;
        if (t is < 0 or > 1 || vv == 0)
        {
            t = Math.Clamp(t, 0, 1);
            s = uu > 0 ? Math.Clamp((uv * t - ur) / uu, 0, 1) : 0;
        }
        return (s, t);
    }

    /// <summary>A way out when two axes meet: across both.</summary>
    private static Vector3 Sideways(Vector3 u, Vector3 v, Vector3 towards)
    {
        Vector3 across = Vector3.Cross(u, v);
        if (across.LengthSquared() < 1e-8f)
        {
            Vector3 axis = u.LengthSquared() > v.LengthSquared() ? u : v;
            across = axis == default ? Vector3.UnitY : Vector3.Cross(axis, MathF.Abs(axis.X) < MathF.Abs(axis.Z) ? Vector3.UnitX : Vector3.UnitZ);
        }
        return Vector3.Normalize(Vector3.Dot(across, towards) < 0 ? -across : across);
    }

    private static float RoundToBox(in Solid round, in Solid box, out Vector3 normal)
    {
        Quaternion back = Quaternion.Conjugate(box.Turn);
        Vector3 centre = Vector3.Transform(round.Centre - box.Centre, back), axis = Vector3.Transform(round.Axis, back), half = box.Half;
        Vector3 outside = Outside(centre + axis * NearestToBox(centre, axis, half), half);
        float distance = outside.Length();
        if (distance > 1e-5f)
        {
            normal = -Vector3.Transform(outside / distance, box.Turn);
            return distance - round.Radius;
        }

        // the axis runs through the box: out by the nearest face
        Vector3 depth = half + Vector3.Abs(axis) - Vector3.Abs(centre), face = default;
        int side = depth.X < depth.Y ? depth.X < depth.Z ? 0 : 2 : depth.Y < depth.Z ? 1 : 2;
        face[side] = centre[side] < 0 ? -1 : 1;
        normal = -Vector3.Transform(face, box.Turn);
        return -depth[side] - round.Radius;
    }

    /// <summary>Where an axis comes nearest to a box that stands straight at zero: from -1 at one end to 1 at the other.</summary>
    private static float NearestToBox(Vector3 centre, Vector3 axis, Vector3 half)
    {
        // the distance to the box is convex along the axis: halve towards the point where it stops falling
        float at = 0;
        if (axis != default)
        {
            float low = -1, high = 1;
            for (int i = 0; i < 20; i++)
            {
                at = Vector3.Dot(axis, Outside(centre + axis * low, half)) >= 0 ? low
                    : Vector3.Dot(axis, Outside(centre + axis * high, half)) <= 0 ? high : (low + high) / 2;
                if (at == low || at == high)
                {
                    break;
                }
                (low, high) = Vector3.Dot(axis, Outside(centre + axis * at, half)) < 0 ? (at, high) : (low, at);
            }
        }
        return at;
    }

    private static Vector3 Outside(Vector3 point, Vector3 half) => point - Vector3.Clamp(point, -half, half);

    private static float BoxToBox(in Solid a, in Solid b, out Vector3 normal)
    {
        // the widest gap over the face normals of both boxes and the products of their edges
        Span<Vector3> sides = [
            Vector3.Transform(Vector3.UnitX, a.Turn), Vector3.Transform(Vector3.UnitY, a.Turn), Vector3.Transform(Vector3.UnitZ, a.Turn),
            Vector3.Transform(Vector3.UnitX, b.Turn), Vector3.Transform(Vector3.UnitY, b.Turn), Vector3.Transform(Vector3.UnitZ, b.Turn)];
        Vector3 towards = b.Centre - a.Centre;
        float widest = float.MinValue;
        normal = Vector3.UnitY;
        for (int i = 0; i < 15; i++)
        {
            Vector3 axis = i < 6 ? sides[i] : Vector3.Cross(sides[(i - 6) / 3], sides[3 + (i - 6) % 3]);
            if (axis.LengthSquared() < 1e-6f)
            {
                continue;
            }
            axis = Vector3.Normalize(axis);
            float along = Vector3.Dot(axis, towards), reach = 0;
            for (int k = 0; k < 6; k++)
            {
                reach += MathF.Abs(Vector3.Dot(axis, sides[k])) * (k < 3 ? a.Half[k] : b.Half[k - 3]);
            }
            if (MathF.Abs(along) - reach > widest + (i < 6 ? 0 : 1e-4f))
            {
                widest = MathF.Abs(along) - reach;
                normal = along < 0 ? -axis : axis;
            }
        }
        return widest;
    }
}
