/*
 * Turns the roads of a course into static meshes. Build splits a road into sections of about 45
 * metres and makes each section once per grade, so that the scenery can choose between them by
 * distance. Section walks the rows, lets the cuts divide them, passes the pieces to AddPart and
 * adds the painted lines at the end. AddPart lays the surface here and leaves what stands beside
 * it to RoadSides. Row numbers run on from section to section, which keeps bands and stones in
 * step along the whole road.
 */
using Corvane.Race.Track;

namespace Corvane.Race.Presentation;

/// <summary>Lays the surface, kerbs, walls and verges of a course's roads, in sections that are drawn finely or coarsely.</summary>
internal sealed class RoadMesh(Course course, RoadLook look, RoadCuts cuts)
{
    /// <summary>
    /// Divided by the rows of a grade this gives a nominal row of 45 / 15 = 3 or 45 / 5 = 9 metres.
    /// Colours are picked by dividing by 3 and 9, so a change here or in the row counts also
    /// changes the pattern.
    /// </summary>
    private const float SectionLength = 45;

    /// <summary>Metres between the posts of a rail.</summary>
    private const double RailPosts = 6;

    private const float LineHalf = 0.12f;
    /// <summary>
    /// Equals the Beyond of the first point in the kerb, wall and deck outlines of RoadProfile, so
    /// that the sides begin where the surface ends. Changing one without the others opens a gap or
    /// an overlap.
    /// </summary>
    private const float Edge = 0.35f;

    /// <summary>How a section is drawn, from which distance to which. A kerb stone is as long as a fine row.</summary>
    private static readonly (RoadGrade Grade, int Rows, float From, float To)[] s_grades = [(RoadGrade.Fine, 15, 0, 60), (RoadGrade.Coarse, 15, 60, 220), (RoadGrade.Far, 5, 220, 450)];

    private static readonly Dictionary<string, Vector3> s_surfaces = new()
    {
        ["Dirt"] = new Vector3(0.62f, 0.42f, 0.3f),
        ["Ice"] = new Vector3(0.66f, 0.84f, 1),
        ["Sand"] = new Vector3(0.86f, 0.66f, 0.5f),
        ["Stone"] = new Vector3(0.6f, 0.58f, 0.62f),
    };

    private readonly RoadSides m_sides = new(look, cuts);
    private readonly RoadMarkings m_markings = new(course, look);

    public void Build(StaticScenery scenery)
    {
        foreach ((string road, RoadLine line) in course.Roads)
        {
            // Rounding makes the sections fill the road exactly: 100 metres give 2 sections of 50,
            // and a road of 10 metres still gets 1.
            int sections = Math.Max(1, (int)Math.Round(line.Length / SectionLength));
            for (int i = 0; i < sections; i++)
            {
                foreach ((RoadGrade grade, int rows, float from, float to) in s_grades)
                {
                    // The grades' ranges meet at 60 and 220 metres, so moving one bound means
                    // moving its neighbour too.
                    scenery.Add(Section(road, line, i, sections, rows, grade), farthest: to, casts: false, nearest: from, fades: grade == RoadGrade.Far);
                }
            }
        }
    }

    private Mesh Section(string road, RoadLine line, int section, int sections, int rows, RoadGrade grade)
    {
        var mesh = new MeshBuilder();
        double length = line.Length / sections, step = length / rows;
        for (int row = section * rows; row < (section + 1) * rows; row++)
        {
            foreach ((double from, double to) in cuts.Divide(road, row * step, (row + 1) * step))
            {
                // The pattern follows the row and not the true distance. Fine rows 3 to 5 give 9,
                // 12 and 15, far row 1 gives 9, and all of these fall into band 1, so the bands
                // stay in place when the grade changes.
                AddPart(mesh, road, from, to, (int)(row * (SectionLength / rows)), grade);
            }
        }
        if (grade != RoadGrade.Far)
        {
            // A dash belongs to the section in which it starts, so one that crosses the boundary
            // is not drawn twice.
            m_markings.AddDashes(mesh, road, section * length, (section + 1) * length);
            if (road.Length == 0 && section == 0)
            {
                m_markings.AddFinishLine(mesh);
            }
        }
        return mesh.Build();
    }

    private void AddPart(MeshBuilder mesh, string road, double from, double to, int metres, RoadGrade grade)
    {
        double middle = (from + to) / 2;
        RoadCut a = cuts.At(road, from, middle), b = cuts.At(road, to, middle);
        if (a.IsGap)
        {
            return;
        }
        AddSurface(mesh, a, b, metres, grade);
        m_sides.Add(mesh, a, b, metres, grade);
        if (grade == RoadGrade.Far)
        {
            return;
        }
        if (cuts.IsBreak(road, from))
        {
            // The cut beyond is asked for one part's length outside: for a part from 30 to 33 that
            // is 27 at its start and 36 at its end. AddEnds compares the two to see what stops
            // here.
            m_sides.AddEnds(mesh, a, cuts.At(road, from, from - (to - from)), isStart: true, metres);
        }
        if (cuts.IsBreak(road, to))
        {
            m_sides.AddEnds(mesh, b, cuts.At(road, to, to + (to - from)), isStart: false, metres);
        }
        // A post stands at the start of a part that reaches the next multiple of 6: the part from
        // 3 to 6 gets one, the part from 6 to 9 none. A break gets one regardless, so that a rail
        // does not begin without support.
        if (grade == RoadGrade.Fine && (cuts.IsBreak(road, from) || Math.Floor(from / RailPosts) != Math.Floor(to / RailPosts)))
        {
            m_sides.AddRailPosts(mesh, a);
        }
    }

    private void AddSurface(MeshBuilder mesh, RoadCut a, RoadCut b, int metres, RoadGrade grade)
    {
        // two roads that meet have their bands at different places, so there they have none
        Vector3 tone = metres / 9 % 2 == 0 || b.MeetsLeft is not null || b.MeetsRight is not null ? look.Surface : look.Band;
        if (b.Surface == "Wood")
        {
            tone = Vector3.Lerp(tone, look.Wood, metres / 3 % 2 == 0 ? 0.62f : 0.5f);
        }
        else if (s_surfaces.TryGetValue(b.Surface, out Vector3 other))
        {
            tone = Vector3.Lerp(tone, other, 0.5f);
        }
        Vector3 dark = look.Surface * 0.8f, light = Vector3.Lerp(tone, Vector3.One, 0.02f);
        byte lineFinish = (byte)(look.Luminous ? Finish.Signal : Finish.Matt), surfaceFinish = (byte)(b.Surface == "Ice" ? Finish.Gloss : Finish.Matt);
        // The face between the edge and the meeting point needs that point at both cuts, since it
        // has corners at each.
        if (b.MeetsLeft is { } leftAhead && a.MeetsLeft is { } left)
        {
            Face(left, a.Place(a.Left, 0), leftAhead, b.Place(b.Left, 0), light, 1, 1, surfaceFinish);
        }
        if (b.MeetsRight is { } rightAhead && a.MeetsRight is { } right)
        {
            Face(a.Place(a.Right, 0), right, b.Place(b.Right, 0), rightAhead, light, 1, 1, surfaceFinish);
        }
        if (grade == RoadGrade.Far)
        {
            float leftEdge = b.MeetsLeft is null ? Edge : 0, rightEdge = b.MeetsRight is null ? Edge : 0;
            Strip(a.Left - leftEdge, a.Right + rightEdge, b.Left - leftEdge, b.Right + rightEdge, light, 1, 1, surfaceFinish);
            return;
        }
        if (b.MeetsLeft is null)
        {
            Strip(a.Left - Edge, a.Left - LineHalf, b.Left - Edge, b.Left - LineHalf, dark, 0.62f, 0.7f, 0);
            Strip(a.Left - LineHalf, a.Left + LineHalf, b.Left - LineHalf, b.Left + LineHalf, look.Line, 0.85f, 0.9f, lineFinish);
        }
        // Where roads meet there is no edge line, so the lane strip starts at the very edge and
        // leaves no slit.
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

        // The corners run forward on the left and back on the right. Callers must pass the left
        // pair first, or the quad is wound the other way.
        void Face(Vector3 a0, Vector3 a1, Vector3 b0, Vector3 b1, Vector3 colour, float shade0, float shade1, byte finish) => mesh.Quad(
            new MeshVertex(a0, a.Up, colour, finish, shade0), new MeshVertex(b0, b.Up, colour, finish, shade0),
            new MeshVertex(b1, b.Up, colour, finish, shade1), new MeshVertex(a1, a.Up, colour, finish, shade1));
    }

}
