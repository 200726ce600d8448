/*
 * Builds a belt by cutting its way at even distances and joining each cut to the next with a top
 * and two sides. Build holds the previous cut while it walks along, so neighbouring parts meet
 * exactly. Corner turns a cut into points and keeps them from sinking below the cut's ground
 * height.
 */
using Corvane.Race.Track;

namespace Corvane.Race.Presentation;

/// <summary>Builds the belt on which a course carries things: a counter that stands on the land, with a hatch at both ends.</summary>
internal static class RuntimeConveyor
{
    private const float HalfBreadth = 0.95f;
    private const float Rim = 0.14f;

    /// <summary>The belt's slats alternate after so many metres.</summary>
    private const float Slat = 0.75f;

    private static readonly Vector3 s_belt = new(0.28f, 0.24f, 0.4f);

    public static Mesh Build(BaseSpline way, Footing footing, RoadLook look)
    {
        var mesh = new MeshBuilder();
        // The count is rounded down and the slats are stretched to fill the way: 10 metres give 13
        // slats of 0.77 metres. A way shorter than one slat gets only its hatches.
        int slats = (int)(way.TotalLength / Slat);
        Cut before = CutAt(0);
        AddHatch(before.Middle, before.Across);
        for (int i = 1; i <= slats; i++)
        {
            Cut next = CutAt(way.TotalLength * i / slats);
            AddPart(mesh, before, next, i % 2 == 0 ? s_belt : s_belt * 1.35f, look);
            before = next;
        }
        AddHatch(before.Middle, -before.Across);
        return mesh.Build();

        Cut CutAt(float distance)
        {
            (Vector3 place, Quaternion along) = (default, Quaternion.Identity);
            // The last cut is taken a centimetre before the end, so the full length itself is
            // never looked up.
            way.GetPositionOnSplineWithDistance(Math.Min(distance, way.TotalLength - 0.01f)).GetTransform(ref place, ref along);
            return new Cut(place, Vector3.Transform(Vector3.UnitX, along), footing.At(place.X, place.Z) - 0.3f);
        }

        // Only the flat part of the sideways direction sets the turn, so a hatch stands upright on
        // a sloping belt too. The far end passes the opposite direction and is turned half around.
        void AddHatch(Vector3 place, Vector3 across) =>
            mesh.Model(Resources.Load<Model>("belthatch")!.Data(1), Matrix4x4.CreateRotationY(MathF.Atan2(-across.Z, across.X)) * Matrix4x4.CreateTranslation(place), Vector3.One);
    }

    private static void AddPart(MeshBuilder mesh, in Cut a, in Cut b, Vector3 belt, RoadLook look)
    {
        mesh.Quad(Corner(a, -1, 0, Vector3.UnitY, belt), Corner(b, -1, 0, Vector3.UnitY, belt), Corner(b, 1, 0, Vector3.UnitY, belt), Corner(a, 1, 0, Vector3.UnitY, belt));
        // On the left the two cuts change places, which keeps the corners clockwise as seen from
        // outside.
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
        {
            (Cut near, Cut far) = side < 0 ? (b, a) : (a, b);
            AddFace(mesh, near, far, side, 0, -Rim, look.KerbAlternate);
            AddFace(mesh, near, far, side, -Rim, float.NegativeInfinity, look.Kerb);
        }
    }

    /// <summary>A strip of the counter's side, from one height below the belt to another, or to the ground.</summary>
    private static void AddFace(MeshBuilder mesh, in Cut a, in Cut b, int side, float top, float bottom, Vector3 colour) =>
        mesh.Quad(Corner(a, side, top, a.Across * side, colour), Corner(b, side, top, b.Across * side, colour), Corner(b, side, bottom, b.Across * side, colour), Corner(a, side, bottom, a.Across * side, colour));

    private static MeshVertex Corner(in Cut cut, int side, float above, Vector3 normal, Vector3 colour)
    {
        Vector3 place = cut.Middle + (cut.Across * (side * HalfBreadth));
        // The ground is the lower limit, so a bottom of negative infinity ends exactly there. With
        // the belt at 5 and the ground at 3.7, the rim ends at 4.86 and the side below it at 3.7.
        return new MeshVertex(place with { Y = Math.Max(place.Y + above, cut.Ground) }, normal, colour, (byte)Finish.Satin);
    }

    private readonly record struct Cut(Vector3 Middle, Vector3 Across, float Ground);
}
