/*
 * Turns the roads of a course into meshes of about 45 metres, three grades of each, and gives them
 * to the scenery with the distances between which they are drawn. Build walks roads and sections,
 * Section walks rows, and AddPart draws the piece between two cuts: surface, sides, underside and
 * whatever begins or ends there. RoadCuts says what stands at each cut and keeps the cuts, so
 * neighbouring parts share their edge points. Shapes beside the road are profiles that Along draws
 * from one cut to the next. Lane dashes and the finish line are laid on top, straight from the
 * course's lines.
 */
using Corvane.Race.Track;

namespace Corvane.Race.Presentation;

/// <summary>Lays the surface, kerbs, walls and verges of a course's roads, in sections that are drawn finely or coarsely.</summary>
internal sealed class RoadMesh(Course course, RoadLook look, RoadCuts cuts)
{
    /// <summary>
    /// Wanted length; Build stretches or shrinks it to fit the road. Divided by a grade's rows it
    /// must stay 3 metres for the fine one, because stones and bands are chosen by whole steps of 3
    /// and 9.
    /// </summary>
    private const float SectionLength = 45;
    /// <summary>
    /// Half the breadth of the painted edge line, which lies astride the edge and not inside it.
    /// </summary>
    private const float LineHalf = 0.12f;
    /// <summary>
    /// The surface is drawn this far past the edge, to just where the kerb, wall and deck profiles
    /// begin. Change it with their first points, or a slit opens between them.
    /// </summary>
    private const float Edge = 0.35f;

    /// <summary>How far beyond its outer line a bridge's slab reaches, and how thick it is.</summary>
    private const float SlabEdge = 0.95f;
    /// <summary>
    /// It is also the depth of the face that AddLip closes a bridge with, so side, end and
    /// underside meet.
    /// </summary>
    private const float SlabThickness = 0.7f;

    /// <summary>How far a bank reaches out for each metre that it falls.</summary>
    private const float BankSlope = 1.1f;

    /// <summary>Metres between the posts of a rail, its middle, and half their breadth.</summary>
    private const double RailPosts = 6;
    /// <summary>
    /// Lies between the rail's inner and outer faces, at 0.5 and 0.66, so that the posts stand
    /// beneath it.
    /// </summary>
    private const float RailMiddle = 0.58f;
    private const float RailPostHalf = 0.06f;

    /// <summary>How a section is drawn, from which distance to which. A kerb stone is as long as a fine row.</summary>
    private static readonly (Grade Grade, int Rows, float From, float To)[] s_grades = [(Grade.Fine, 15, 0, 60), (Grade.Coarse, 15, 60, 220), (Grade.Far, 5, 220, 450)];

    /// <summary>Kerb: metres beyond the outer line, height, and the normal outwards and up.</summary>
    private static readonly Profile[] s_kerb = [new(0.35f, 0, -1, 0.1f), new(0.42f, 0.17f, -0.8f, 0.6f), new(0.62f, 0.26f, 0, 1), new(0.92f, 0.24f, 0.3f, 1), new(1.08f, 0.1f, 0.9f, 0.5f)];
    private static readonly Profile[] s_coarseKerb = [new(0.35f, 0, -0.8f, 0.6f), new(0.62f, 0.26f, 0, 1), new(1.08f, 0.1f, 0.9f, 0.5f)];
    /// <summary>
    /// The outer face goes down to 0.4 below the road, so its foot is not left hanging above a
    /// falling verge.
    /// </summary>
    private static readonly Profile[] s_wall = [new(0.35f, 0, -1, 0), new(0.38f, 0.95f, -1, 0.3f), new(0.48f, 1.05f, 0, 1), new(0.78f, 1.05f, 0, 1), new(0.88f, 0.95f, 1, 0.3f), new(0.95f, -0.4f, 1, 0)];
    private static readonly Profile[] s_rail = [new(0.52f, 0.55f, -1, -0.4f), new(0.5f, 0.85f, -1, 0.4f), new(0.62f, 0.9f, 0, 1), new(0.66f, 0.55f, 1, 0)];
    /// <summary>
    /// A flat floor out to the slab's edge and then the slab's side. It serves alone for "open"
    /// sides, and under a rail, whose own profile begins only half a metre up.
    /// </summary>
    private static readonly Profile[] s_deck = [new(0.35f, 0, 0, 1), new(SlabEdge, 0, 0.4f, 1), new(SlabEdge, -SlabThickness, 1, -0.2f)];
    /// <summary>
    /// Only the slab's outer side, for kerbs and walls, which cover the floor themselves. It starts
    /// at 1 metre, inside the kerb's outer foot at 1.08, so no slit shows.
    /// </summary>
    private static readonly Profile[] s_slab = [new(1, 0.1f, 1, 0), new(SlabEdge, -SlabThickness, 1, -0.2f)];
    /// <summary>
    /// Given for a verge of full breadth and usual drop. Along narrows it and replaces the last
    /// height with the cut's own drop, so the -1.4 here is not what gets drawn.
    /// </summary>
    private static readonly Profile[] s_verge = [new(1.02f, 0.06f, 0, 1), new(2.6f, 0.02f, 0, 1), new(4.6f, -0.1f, 0, 1), new(7.2f, -1.4f, 0, 1)];
    private static readonly Profile[] s_coarseVerge = [new(1.02f, 0.06f, 0, 1), new(4.6f, -0.1f, 0, 1), new(7.2f, -1.4f, 0, 1)];

    /// <summary>
    /// Tints that AddSurface mixes into the look's own colour. A surface that is not listed keeps
    /// the plain colour.
    /// </summary>
    private static readonly Dictionary<string, Vector3> s_surfaces = new()
    {
        ["Dirt"] = new Vector3(0.62f, 0.42f, 0.3f), ["Ice"] = new Vector3(0.66f, 0.84f, 1), ["Sand"] = new Vector3(0.86f, 0.66f, 0.5f),
        ["Stone"] = new Vector3(0.6f, 0.58f, 0.62f), ["Wood"] = new Vector3(0.66f, 0.42f, 0.28f),
    };

    private enum Grade
    {
        /// <summary>
        /// Rounded kerbs, the full verge and the only grade with rail posts.
        /// </summary>
        Fine,
        /// <summary>
        /// Same rows, lines and end caps as the fine grade, but simpler kerbs and verges and no
        /// posts.
        /// </summary>
        Coarse,

        /// <summary>Too far away to tell stones, lines and bands apart.</summary>
        Far,
    }

    public void Build(StaticScenery scenery)
    {
        foreach ((string road, RoadLine line) in course.Roads)
        {
            // Rounding keeps sections near 45 metres: a road of 100 metres gives 2 of 50. One of
            // 20 metres would round to 0, hence the lower limit of 1.
            int sections = Math.Max(1, (int)Math.Round(line.Length / SectionLength));
            for (int i = 0; i < sections; i++)
            {
                foreach ((Grade grade, int rows, float from, float to) in s_grades)
                {
                    // Where one grade's range ends the next one's begins, so the bounds in
                    // s_grades must stay joined up.
                    scenery.Add(Section(road, line, i, sections, rows, grade), farthest: to, casts: false, nearest: from, fades: grade == Grade.Far);
                }
            }
        }
    }

    private Mesh Section(string road, RoadLine line, int section, int sections, int rows, Grade grade)
    {
        var mesh = new MeshBuilder();
        double length = line.Length / sections, step = length / rows;
        // Rows are counted from the start of the road, not of the section, so the last row of one
        // section and the first of the next ask for a cut at the same distance.
        for (int row = section * rows; row < (section + 1) * rows; row++)
        {
            // A row is split wherever something changes inside it, so that a wall or a flight
            // starts at its exact place and not at the nearest row.
            foreach ((double from, double to) in cuts.Divide(road, row * step, (row + 1) * step))
            {
                // Metres are counted as if each section were exactly 45 long: fine row 4 gives 12,
                // far row 1 gives 9. Patterns therefore fall in the same rows whatever the true
                // length, and parts of a split row share their colour.
                AddPart(mesh, road, from, to, (int)(row * (SectionLength / rows)), grade);
            }
        }
        if (grade != Grade.Far)
        {
            AddDashes(mesh, road, line, section * length, (section + 1) * length);
            // Only the main road, whose name is empty, has a finish line, and it lies at the start
            // of its first section.
            if (road.Length == 0 && section == 0)
            {
                AddFinishLine(mesh, line);
            }
        }
        return mesh.Build();
    }

    private void AddPart(MeshBuilder mesh, string road, double from, double to, int metres, Grade grade)
    {
        double middle = (from + to) / 2;
        // Both cuts are asked for with the part's middle, so at a break they show what is built on
        // this side of it and not what the neighbour has.
        RoadCut a = cuts.At(road, from, middle), b = cuts.At(road, to, middle);
        // One cut is enough to tell, since nothing changes within a part. The edges of the flight
        // are closed by the parts before and after it.
        if (a.IsGap)
        {
            return;
        }
        AddSurface(mesh, a, b, metres, grade);
        AddSide(mesh, a, b, -1, metres, grade);
        AddSide(mesh, a, b, 1, metres, grade);
        if (!b.HasVerge)
        {
            AddUnderside(mesh, a, b);
        }
        if (grade == Grade.Far)
        {
            return;
        }
        // An exact comparison works here because Divide hands out the stored break values
        // themselves as the ends of parts.
        if (cuts.IsBreak(road, from))
        {
            // The place mirrored across the break selects the cut on its far side, at the same
            // distance along the road.
            AddEnds(mesh, a, cuts.At(road, from, from - (to - from)), isStart: true, metres);
        }
        if (cuts.IsBreak(road, to))
        {
            AddEnds(mesh, b, cuts.At(road, to, to + (to - from)), isStart: false, metres);
        }
        // A post stands at the start of a part that reaches or crosses a multiple of 6 metres:
        // with rows of 3 metres, the part from 3 to 6 gets one and that from 6 to 9 none. A break
        // gets one as well, so a rail does not begin without support.
        if (grade == Grade.Fine && (cuts.IsBreak(road, from) || Math.Floor(from / RailPosts) != Math.Floor(to / RailPosts)))
        {
            AddRailPost(mesh, a, -1);
            AddRailPost(mesh, a, 1);
        }
    }

    private static Vector3 RightOf(RoadFrame frame) => Vector3.Normalize(Vector3.Cross(frame.Up, frame.Forward));

    /// <summary>
    /// Lays strips from left to right: dark rim, edge line, shaded band, middle, and the same
    /// mirrored. On a side that meets another road, rim and line are left out and the band takes
    /// the middle's colour, so that the two surfaces run together.
    /// </summary>
    private void AddSurface(MeshBuilder mesh, RoadCut a, RoadCut b, int metres, Grade grade)
    {
        // two roads that meet have their bands at different places, so there they have none
        Vector3 tone = metres / 9 % 2 == 0 || b.MeetsLeft is not null || b.MeetsRight is not null ? look.Surface : look.Band;
        if (s_surfaces.TryGetValue(b.Surface, out Vector3 other))
        {
            // Wood changes its tint with every 3 metres, which gives the look of planks; other
            // surfaces are mixed in evenly.
            tone = Vector3.Lerp(tone, other, b.Surface == "Wood" && metres / 3 % 2 == 0 ? 0.62f : 0.5f);
        }
        Vector3 dark = look.Surface * 0.8f, light = Vector3.Lerp(tone, Vector3.One, 0.02f);
        byte lineFinish = (byte)(look.Luminous ? Finish.Signal : Finish.Matt), surfaceFinish = (byte)(b.Surface == "Ice" ? Finish.Gloss : Finish.Matt);
        // Fills the space between this road's edge and the point that the cut gives under the
        // other road. Both cuts must have such a point, or there is nothing to draw towards.
        if (b.MeetsLeft is { } leftAhead && a.MeetsLeft is { } left)
        {
            Face(left, a.Place(a.Left, 0), leftAhead, b.Place(b.Left, 0), light, 1, 1, surfaceFinish);
        }
        if (b.MeetsRight is { } rightAhead && a.MeetsRight is { } right)
        {
            Face(a.Place(a.Right, 0), right, b.Place(b.Right, 0), rightAhead, light, 1, 1, surfaceFinish);
        }
        if (grade == Grade.Far)
        {
            // One strip takes the place of all the others, still reaching out to the kerb unless
            // another road joins on that side.
            float leftEdge = b.MeetsLeft is null ? Edge : 0, rightEdge = b.MeetsRight is null ? Edge : 0;
            Strip(a.Left - leftEdge, a.Right + rightEdge, b.Left - leftEdge, b.Right + rightEdge, light, 1, 1, surfaceFinish);
            return;
        }
        if (b.MeetsLeft is null)
        {
            Strip(a.Left - Edge, a.Left - LineHalf, b.Left - Edge, b.Left - LineHalf, dark, 0.62f, 0.7f, 0);
            Strip(a.Left - LineHalf, a.Left + LineHalf, b.Left - LineHalf, b.Left + LineHalf, look.Line, 0.85f, 0.9f, lineFinish);
        }
        // Without an edge line the band has to start at the edge itself, or a slit of 0.12 would
        // stay open.
        float leftLine = b.MeetsLeft is null ? LineHalf : 0, rightLine = b.MeetsRight is null ? LineHalf : 0;
        Strip(a.Left + leftLine, a.Left + 1.5f, b.Left + leftLine, b.Left + 1.5f, b.MeetsLeft is null ? tone : light, b.MeetsLeft is null ? 0.8f : 1, 1, surfaceFinish);
        Strip(a.Left + 1.5f, a.Right - 1.5f, b.Left + 1.5f, b.Right - 1.5f, light, 1, 1, surfaceFinish);
        Strip(a.Right - 1.5f, a.Right - rightLine, b.Right - 1.5f, b.Right - rightLine, b.MeetsRight is null ? tone : light, 1, b.MeetsRight is null ? 0.8f : 1, surfaceFinish);
        if (b.MeetsRight is null)
        {
            Strip(a.Right - LineHalf, a.Right + LineHalf, b.Right - LineHalf, b.Right + LineHalf, look.Line, 0.9f, 0.85f, lineFinish);
            Strip(a.Right + LineHalf, a.Right + Edge, b.Right + LineHalf, b.Right + Edge, dark, 0.7f, 0.62f, 0);
        }

        void Strip(float a0, float a1, float b0, float b1, Vector3 colour, float shade0, float shade1, byte finish) =>
            Face(a.Place(a0, 0), a.Place(a1, 0), b.Place(b0, 0), b.Place(b1, 0), colour, shade0, shade1, finish);

        // The corners go near left, far left, far right, near right. All quads here turn the same
        // way as seen from the side they face, so a changed order would turn a face over.
        void Face(Vector3 a0, Vector3 a1, Vector3 b0, Vector3 b1, Vector3 colour, float shade0, float shade1, byte finish) => mesh.Quad(
            new MeshVertex(a0, a.Up, colour, finish, shade0), new MeshVertex(b0, b.Up, colour, finish, shade0),
            new MeshVertex(b1, b.Up, colour, finish, shade1), new MeshVertex(a1, a.Up, colour, finish, shade1));
    }

    private void AddSide(MeshBuilder mesh, RoadCut a, RoadCut b, int side, int metres, Grade grade)
    {
        // There is no side during a flight or where another road meets this one; a kerb or verge
        // there would lie across the junction.
        if (b.SideOn(side) is not { } kind)
        {
            return;
        }
        Vector3 colour = SideColour(metres, grade);
        // In a luminous look every second stone glows, the same ones that SideColour gives the
        // Kerb colour. Far off, where stones are not told apart, the whole side gets one finish.
        byte finish = (byte)(!look.Luminous ? Finish.Satin : grade == Grade.Far ? Finish.Signal : metres / 3 % 2 == 1 ? Finish.Glow : Finish.Satin);
        // The innermost strip is darkened at its inner edge, as though the side shaded the corner
        // where it meets the road.
        Along(mesh, a, b, side, ProfileOf(kind, grade), q => (kind == "open" ? look.Surface * 0.8f : colour, kind == "open" ? (byte)0 : finish), q => q == 0 ? 0.6f : 1);
        if (kind == "rail")
        {
            Along(mesh, a, b, side, s_deck, _ => (look.Surface * 0.7f, 0), _ => 0.9f);
        }
        else if (!b.HasVerge && kind != "open")
        {
            Along(mesh, a, b, side, s_slab, _ => (look.Surface * 0.7f, 0), _ => 0.9f);
        }
        if (b.HasVerge)
        {
            Along(mesh, a, b, side, grade == Grade.Fine ? s_verge : s_coarseVerge, q => (q == 0 ? look.VergeInner : look.Verge, 0), q => q == 0 ? 0.72f : 1, isVerge: true);
        }
    }

    /// <summary>
    /// Stones of 3 metres alternate; the far grade, with rows of 9 metres, takes the mean of both
    /// colours instead.
    /// </summary>
    private Vector3 SideColour(int metres, Grade grade) => grade == Grade.Far ? (look.KerbAlternate + look.Kerb) / 2 : metres / 3 % 2 == 0 ? look.KerbAlternate : look.Kerb;

    /// <summary>
    /// Any other name, "kerb" among them, gives a kerb, the only kind with a simpler shape for the
    /// coarse grade.
    /// </summary>
    private static Profile[] ProfileOf(string kind, Grade grade) => kind switch { "wall" => s_wall, "rail" => s_rail, "open" => s_deck, _ => grade == Grade.Fine ? s_kerb : s_coarseKerb };

    /// <summary>Closes what begins or ends here: kerbs, walls and rails, and the road itself before and after a flight.</summary>
    private void AddEnds(MeshBuilder mesh, RoadCut cut, RoadCut beyond, bool isStart, int metres)
    {
        // Points along the road and away from what is built: backwards at a start, forwards at an
        // end.
        Vector3 facing = Vector3.Cross(cut.Across, cut.Up) * (isStart ? -1 : 1);
        AddCap(mesh, cut, beyond, -1, facing, isStart, metres);
        AddCap(mesh, cut, beyond, 1, facing, isStart, metres);
        if (beyond.IsGap)
        {
            AddLip(mesh, cut, facing, isStart);
        }
    }

    private void AddCap(MeshBuilder mesh, RoadCut cut, RoadCut beyond, int side, Vector3 facing, bool isStart, int metres)
    {
        // A side that carries on unchanged past the break needs no cap, and an open one has
        // nothing standing to close.
        if (cut.SideOn(side) is not { } kind || kind == beyond.SideOn(side) || kind == "open")
        {
            return;
        }
        // The fine outline serves the coarse grade as well, since caps are few.
        Profile[] profile = ProfileOf(kind, Grade.Fine);
        Span<MeshVertex> corners = stackalloc MeshVertex[profile.Length];
        for (int i = 0; i < profile.Length; i++)
        {
            Vector3 place = cut.Place((side < 0 ? cut.Left : cut.Right) + (side * profile[i].Beyond), profile[i].Height);
            // The outline runs from the road outwards, which turns opposite ways on the two sides
            // and at the two ends. Reversing it for a left start and a right end keeps each cap
            // turned towards its facing.
            corners[(side < 0) == isStart ? profile.Length - 1 - i : i] = new MeshVertex(place, facing, SideColour(metres, Grade.Fine), (byte)Finish.Satin, 0.8f);
        }
        mesh.Fan(corners);
    }

    /// <summary>Where a road ends at a flight, a bridge shows its slab, and any other road lies on a bank that runs out into the land.</summary>
    private void AddLip(MeshBuilder mesh, RoadCut cut, Vector3 facing, bool isStart)
    {
        // The greater of the two drops is taken, so that the bank's foot reaches deep enough on
        // both sides.
        float deep = cut.HasVerge ? Math.Max(cut.DropLeft, cut.DropRight) : SlabThickness;
        // A bridge's foot lies straight under its edge and makes an upright face, while a bank's
        // foot is also moved outwards and makes a slope.
        Vector3 down = cut.Up * -deep, foot = cut.HasVerge ? down + (facing * (deep * BankSlope)) : down;
        Vector3 left = cut.Place(cut.Left - SlabEdge, 0), right = cut.Place(cut.Right + SlabEdge, 0);
        (left, right) = isStart ? (left, right) : (right, left);
        // A bank fades from the verge's colour at the top to that of the land at its foot; a
        // bridge keeps one colour.
        Vector3 aside = Vector3.Normalize(right - left), edge = cut.HasVerge ? look.VergeInner : look.Surface * 0.7f, land = cut.HasVerge ? cuts.SoilAt(cut.Middle + foot, look.Verge) : edge;
        mesh.Quad(Corner(left + foot, facing, land), Corner(left, facing, edge), Corner(right, facing, edge), Corner(right + foot, facing, land));
        if (cut.HasVerge)
        {
            // The slope leaves a triangle open at each flank, between the road's edge, the point
            // straight below it and the foot. A bridge's upright face leaves none.
            mesh.Fan([Corner(left + down, -aside, land), Corner(left, -aside, edge), Corner(left + foot, -aside, land)]);
            mesh.Fan([Corner(right + down, aside, land), Corner(right + foot, aside, land), Corner(right, aside, edge)]);
        }

        MeshVertex Corner(Vector3 place, Vector3 normal, Vector3 colour) => new(place, Vector3.Normalize(normal + cut.Up), colour, 0);
    }

    private void AddRailPost(MeshBuilder mesh, RoadCut cut, int side)
    {
        if (cut.SideOn(side) != "rail")
        {
            return;
        }
        Vector3 along = Vector3.Cross(cut.Across, cut.Up), foot = cut.Place((side < 0 ? cut.Left : cut.Right) + (side * RailMiddle), 0);
        // Four upright faces and no top, because the post ends at the height of the rail's lower
        // edge, which hides it.
        foreach (Vector3 facing in (ReadOnlySpan<Vector3>)[along, cut.Across, -along, -cut.Across])
        {
            Vector3 face = foot + (facing * RailPostHalf), aside = Vector3.Cross(cut.Up, facing) * RailPostHalf, top = cut.Up * s_rail[0].Height;
            mesh.Quad(Corner(face + aside), Corner(face + aside + top), Corner(face - aside + top), Corner(face - aside));

            MeshVertex Corner(Vector3 place) => new(place, facing, look.KerbAlternate, (byte)Finish.Satin, 0.8f);
        }
    }

    /// <summary>A bridge is a slab that is also seen from below.</summary>
    private void AddUnderside(MeshBuilder mesh, RoadCut a, RoadCut b)
    {
        // The corners go round the other way than on the surface, so that this face looks down.
        mesh.Quad(Corner(a, a.Left - SlabEdge), Corner(a, a.Right + SlabEdge), Corner(b, b.Right + SlabEdge), Corner(b, b.Left - SlabEdge));

        MeshVertex Corner(RoadCut cut, float across) => new(cut.Place(across, -SlabThickness), -cut.Up, Vector3.Lerp(look.Surface, Vector3.One, 0.3f), 0);
    }

    /// <summary>Draws a profile out along the road. A verge is as broad as there is room, and its outer edge ends in the ground.</summary>
    private static void Along(MeshBuilder mesh, RoadCut a, RoadCut b, int side, Profile[] profile, Func<int, (Vector3 Colour, byte Finish)> paint, Func<int, float> shade, bool isVerge = false)
    {
        for (int q = 0; q + 1 < profile.Length; q++)
        {
            (Vector3 colour, byte finish) = paint(q);
            // The shade applies to the inner edge of a strip only; the outer edge is fully lit,
            // and the darkness fades out between them.
            MeshVertex a0 = Vertex(a, q, shade(q)), a1 = Vertex(a, q + 1, 1), b0 = Vertex(b, q, shade(q)), b1 = Vertex(b, q + 1, 1);
            if (side > 0)
            {
                mesh.Quad(a0, b0, b1, a1);
            }
            else
            {
                // Outwards is to the left here, so the order is reversed to keep the face turned
                // the same way as on the right.
                mesh.Quad(a1, b1, b0, a0);
            }

            MeshVertex Vertex(RoadCut cut, int point, float shaded)
            {
                (float beyond, float height, float outwards, float up) = profile[point];
                if (isVerge)
                {
                    // Scales the distance from the verge's inner edge, which itself stays put.
                    // With a share of 0.5 the point at 7.2 moves to 1.02 + 6.18 * 0.5 = 4.11.
                    beyond = profile[0].Beyond + ((beyond - profile[0].Beyond) * (side < 0 ? cut.VergeLeft : cut.VergeRight));
                    height = point == profile.Length - 1 ? -(side < 0 ? cut.DropLeft : cut.DropRight) : height;
                }
                var normal = Vector3.Normalize((cut.Across * (outwards * side)) + (cut.Up * up));
                return new MeshVertex(cut.Place((side < 0 ? cut.Left : cut.Right) + (side * beyond), height), normal, colour, finish, shaded);
            }
        }
    }

    /// <summary>The broken lines between lanes lie a finger's breadth above the road.</summary>
    private void AddDashes(MeshBuilder mesh, string road, RoadLine line, double start, double end)
    {
        const double every = 7.5, length = 3;
        byte finish = (byte)(look.Luminous ? Finish.Signal : Finish.Matt);
        // Dashes start at multiples of 7.5 metres from the road's start, and a dash belongs to the
        // section it starts in even if it runs past its end. So none is drawn twice or cut: a
        // section from 50 to 100 begins with the one at 52.5.
        for (double s = Math.Ceiling(start / every) * every; s < end && s + length < line.Length; s += every)
        {
            if (course.IsWithin(course.Jumps, road, s) || course.IsWithin(course.Jumps, road, s + length))
            {
                continue;
            }
            (int first, int last) = course.Lanes(road, s);
            for (int lane = first; lane < last; lane++)
            {
                // lanes beyond the middle one end towards the left, the others towards the right
                double near = lane >= 3 ? course.Offset(road, lane, s) + 1.5 : course.Offset(road, lane + 1, s) - 1.5;
                // The far end has its own offset, so a dash slants along with lanes that shift
                // sideways.
                double far = lane >= 3 ? course.Offset(road, lane, s + length) + 1.5 : course.Offset(road, lane + 1, s + length) - 1.5;
                (double left, double right) = course.EdgesAt(road, s);
                // A dash less than 0.8 metres from the edge would crowd the edge line or lie off
                // the road, as happens where the road narrows.
                if (near < left + 0.8 || near > right - 0.8 || IsInGore(road, s, near))
                {
                    continue;
                }
                RoadFrame a = line.Frame(s, near, 0.025), b = line.Frame(s + length, far, 0.025);
                Vector3 aside = RightOf(a) * 0.09f, bside = RightOf(b) * 0.09f;
                mesh.Quad(new MeshVertex(a.Position - aside, a.Up, look.Line, finish), new MeshVertex(b.Position - bside, b.Up, look.Line, finish),
                    new MeshVertex(b.Position + bside, b.Up, look.Line, finish), new MeshVertex(a.Position + aside, a.Up, look.Line, finish));
            }
        }
    }

    /// <summary>Light and dark squares lie across the road, a little above the lines between the lanes.</summary>
    private void AddFinishLine(MeshBuilder mesh, RoadLine line)
    {
        const int rows = 3;
        // Four squares to a lane, laid higher than the 0.025 of the dashes so that the two do not
        // shimmer through each other.
        const double square = Course.LaneWidth / 4, above = 0.04;
        double left = Course.Slot(1) - (Course.LaneWidth / 2);
        for (int row = 0; row < rows; row++)
        {
            for (int column = 0; column < Course.LaneCount * 4; column++)
            {
                double s = row * square, across = left + (column * square);
                Vector3 colour = (row + column) % 2 == 0 ? look.Line : look.Surface * 0.35f;
                mesh.Quad(Corner(s, across), Corner(s + square, across), Corner(s + square, across + square), Corner(s, across + square));

                MeshVertex Corner(double at, double offset) => new(line.Frame(at, offset, above).Position, line.Frame(at).Up, colour, 0);
            }
        }
    }

    /// <summary>Whether a place on the main road belongs to a fork that begins or ends there.</summary>
    private bool IsInGore(string road, double s, double offset)
    {
        foreach (RoadFork fork in course.Forks)
        {
            if (road.Length == 0 && ((s > fork.Start && s < fork.Start + fork.Part) || (s > fork.End - fork.Join && s < fork.End)))
            {
                // A fork whose first lane is 1 leaves to the left, so its ground is what lies left
                // of the lanes that stay, with a metre to spare; for any other fork it is the
                // right. The first fork whose parting or joining stretch holds the place decides.
                return fork.Lanes[0] == 1 ? offset < Course.Slot(fork.Stay[0]) - 1 : offset > Course.Slot(fork.Stay[^1]) + 1;
            }
        }
        return false;
    }

    /// <summary>
    /// Out is given for the right side and mirrored by Along for the left. Out and Up need not have
    /// length 1, as Along normalizes them.
    /// </summary>
    private readonly record struct Profile(float Beyond, float Height, float Out, float Up);
}
