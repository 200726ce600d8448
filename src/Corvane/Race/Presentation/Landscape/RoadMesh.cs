using Corvane.Race.Track;

namespace Corvane.Race.Presentation;

/// <summary>Lays the surface, kerbs, walls and verges of a course's roads, in sections that are drawn finely or coarsely.</summary>
internal sealed class RoadMesh(Course course, RoadLook look, Terrain terrain)
{
    private const float SectionLength = 45;
    private const float LineHalf = 0.12f;
    private const float Edge = 0.35f;

    /// <summary>So far two roads that part or join reach over their common edge, so that no land shows between them.</summary>
    private const float Overlap = 0.6f;

    /// <summary>How a section is drawn, from which distance to which. A kerb stone is as long as a fine row.</summary>
    private static readonly (Grade Grade, int Rows, float From, float To)[] s_grades = [(Grade.Fine, 15, 0, 60), (Grade.Coarse, 15, 60, 220), (Grade.Far, 5, 220, 450)];

    /// <summary>Kerb: metres beyond the outer line, height, and the normal outwards and up.</summary>
    private static readonly Profile[] s_kerb = [new(0.35f, 0, -1, 0.1f), new(0.42f, 0.17f, -0.8f, 0.6f), new(0.62f, 0.26f, 0, 1), new(0.92f, 0.24f, 0.3f, 1), new(1.08f, 0.1f, 0.9f, 0.5f)];
    private static readonly Profile[] s_coarseKerb = [new(0.35f, 0, -0.8f, 0.6f), new(0.62f, 0.26f, 0, 1), new(1.08f, 0.1f, 0.9f, 0.5f)];
    private static readonly Profile[] s_wall = [new(0.35f, 0, -1, 0), new(0.38f, 0.95f, -1, 0.3f), new(0.48f, 1.05f, 0, 1), new(0.78f, 1.05f, 0, 1), new(0.88f, 0.95f, 1, 0.3f), new(0.95f, -0.4f, 1, 0)];
    private static readonly Profile[] s_rail = [new(0.52f, 0.55f, -1, -0.4f), new(0.5f, 0.85f, -1, 0.4f), new(0.62f, 0.9f, 0, 1), new(0.66f, 0.55f, 1, 0)];
    private static readonly Profile[] s_deck = [new(0.35f, 0, 0, 1), new(0.95f, 0, 0.4f, 1), new(0.95f, -0.7f, 1, -0.2f)];
    private static readonly Profile[] s_slab = [new(1, 0.1f, 1, 0), new(0.95f, -0.7f, 1, -0.2f)];
    private static readonly Profile[] s_verge = [new(1.02f, 0.06f, 0, 1), new(2.6f, 0.02f, 0, 1), new(4.6f, -0.1f, 0, 1), new(7.2f, -1.4f, 0, 1)];
    private static readonly Profile[] s_coarseVerge = [new(1.02f, 0.06f, 0, 1), new(4.6f, -0.1f, 0, 1), new(7.2f, -1.4f, 0, 1)];

    private static readonly Dictionary<string, Vector3> s_surfaces = new()
    {
        ["Dirt"] = new Vector3(0.62f, 0.42f, 0.3f), ["Ice"] = new Vector3(0.66f, 0.84f, 1), ["Sand"] = new Vector3(0.86f, 0.66f, 0.5f),
        ["Stone"] = new Vector3(0.6f, 0.58f, 0.62f), ["Wood"] = new Vector3(0.66f, 0.42f, 0.28f),
    };

    private enum Grade
    {
        Fine,
        Coarse,

        /// <summary>Too far away to tell stones, lines and bands apart.</summary>
        Far,
    }

    public void Build(StaticScenery scenery)
    {
        foreach ((string road, RoadLine line) in course.Roads)
        {
            int sections = Math.Max(1, (int)Math.Round(line.Length / SectionLength));
            for (int i = 0; i < sections; i++)
            {
                foreach ((Grade grade, int rows, float from, float to) in s_grades)
                {
                    scenery.Add(Section(road, line, i, sections, rows, grade), farthest: to, casts: false, nearest: from);
                }
            }
        }
    }

    private Mesh Section(string road, RoadLine line, int section, int sections, int rows, Grade grade)
    {
        var mesh = new MeshBuilder();
        double length = line.Length / sections, step = length / rows;
        Row before = At(road, line, section * length);
        for (int i = 0; i < rows; i++)
        {
            double s = (section * length) + ((i + 1) * step);
            Row after = At(road, line, s);
            bool flies = course.IsWithin(course.Jumps, road, s - (step / 2));
            if (!flies)
            {
                int metres = (int)(((section * rows) + i) * (SectionLength / rows));
                AddSurface(mesh, before, after, metres, grade);
                AddSide(mesh, before, after, -1, metres, grade);
                AddSide(mesh, before, after, 1, metres, grade);
                if (!after.HasVerge)
                {
                    AddUnderside(mesh, before, after);
                }
            }
            before = after;
        }
        if (grade != Grade.Far)
        {
            AddDashes(mesh, road, line, section * length, (section + 1) * length);
        }
        return mesh.Build();
    }

    /// <summary>What a cut across a road shows.</summary>
    private Row At(string road, RoadLine line, double s)
    {
        (double left, double right) = course.EdgesAt(road, s);
        (bool joinsLeft, bool joinsRight) = (false, false);
        float gore = 0;
        foreach (RoadFork fork in course.Forks)
        {
            bool forkIsLeft = fork.Lanes[0] == 1, main = road.Length == 0;
            if (!main && road != fork.Name)
            {
                continue;
            }
            bool parts = main ? s > fork.Start && s < fork.Start + fork.Part : s < fork.Part;
            bool joins = main ? s > fork.End - fork.Join && s < fork.End : s > line.Length - fork.Join;
            if (!parts && !joins)
            {
                continue;
            }
            joinsLeft |= forkIsLeft == main;
            joinsRight |= forkIsLeft != main;
            if (main)
            {
                // the fork draws its own lanes; the road reaches over to them
                double other = parts ? s - fork.Start : s - fork.End + fork.Line.Length;
                Vector3 edge = fork.Line.Frame(other, forkIsLeft ? Course.Slot(fork.Lanes[^1]) + 1.5 : Course.Slot(fork.Lanes[0]) - 1.5).Position;
                double stay = forkIsLeft ? Course.Slot(fork.Stay[0]) - 1.5 : Course.Slot(fork.Stay[^1]) + 1.5;
                gore = Vector3.Distance(edge, line.Frame(s, stay).Position);
                (left, right) = forkIsLeft ? (stay - gore, right) : (left, stay + gore);
            }
        }
        RoadFrame frame = line.Frame(s);
        RoadStretch? stretch = course.Stretches.FirstOrDefault(stretch => stretch.Road == road && Course.Mod(s - stretch.Start, course.Main.Length) < stretch.End - stretch.Start);
        return new Row(frame.Position, Vector3.Normalize(Vector3.Cross(frame.Up, frame.Forward)), frame.Up, (float)left, (float)right)
        {
            Surface = stretch?.Surface ?? course.Surface,
            Sides = stretch?.Sides ?? "kerb",
            HasVerge = stretch?.Deck is null,
            JoinsLeft = joinsLeft,
            JoinsRight = joinsRight,
            RoomLeft = stretch?.Deck is null && !joinsLeft ? terrain.RoomBeside(road, s, frame.Position + (RightOf(frame) * (float)left)) : 0,
            RoomRight = stretch?.Deck is null && !joinsRight ? terrain.RoomBeside(road, s, frame.Position + (RightOf(frame) * (float)right)) : 0,
        };
    }

    private static Vector3 RightOf(RoadFrame frame) => Vector3.Normalize(Vector3.Cross(frame.Up, frame.Forward));

    private void AddSurface(MeshBuilder mesh, Row a, Row b, int metres, Grade grade)
    {
        Vector3 tone = metres / 9 % 2 == 0 ? look.Surface : look.Band;
        if (s_surfaces.TryGetValue(b.Surface, out Vector3 other))
        {
            tone = Vector3.Lerp(tone, other, b.Surface == "Wood" && metres / 3 % 2 == 0 ? 0.62f : 0.5f);
        }
        Vector3 dark = look.Surface * 0.8f, light = Vector3.Lerp(tone, Vector3.One, 0.02f);
        byte lineFinish = (byte)(look.Luminous ? Finish.Signal : Finish.Matt), surfaceFinish = (byte)(b.Surface == "Ice" ? Finish.Gloss : Finish.Matt);
        if (grade == Grade.Far)
        {
            Strip(a.Left - Edge, a.Right + Edge, b.Left - Edge, b.Right + Edge, light, 1, 1, surfaceFinish);
            return;
        }
        if (!b.JoinsLeft)
        {
            Strip(a.Left - Edge, a.Left - LineHalf, b.Left - Edge, b.Left - LineHalf, dark, 0.62f, 0.7f, 0);
            Strip(a.Left - LineHalf, a.Left + LineHalf, b.Left - LineHalf, b.Left + LineHalf, look.Line, 0.85f, 0.9f, lineFinish);
        }
        float left = b.JoinsLeft ? -Overlap : LineHalf, right = b.JoinsRight ? -Overlap : LineHalf;
        Strip(a.Left + left, a.Left + 1.5f, b.Left + left, b.Left + 1.5f, tone, b.JoinsLeft ? 1 : 0.8f, 1, surfaceFinish);
        Strip(a.Left + 1.5f, a.Right - 1.5f, b.Left + 1.5f, b.Right - 1.5f, light, 1, 1, surfaceFinish);
        Strip(a.Right - 1.5f, a.Right - right, b.Right - 1.5f, b.Right - right, tone, 1, b.JoinsRight ? 1 : 0.8f, surfaceFinish);
        if (!b.JoinsRight)
        {
            Strip(a.Right - LineHalf, a.Right + LineHalf, b.Right - LineHalf, b.Right + LineHalf, look.Line, 0.9f, 0.85f, lineFinish);
            Strip(a.Right + LineHalf, a.Right + Edge, b.Right + LineHalf, b.Right + Edge, dark, 0.7f, 0.62f, 0);
        }

        void Strip(float a0, float a1, float b0, float b1, Vector3 colour, float shade0, float shade1, byte finish) => mesh.Quad(
            new MeshVertex(a.Place(a0, 0), a.Up, colour, finish, shade0), new MeshVertex(b.Place(b0, 0), b.Up, colour, finish, shade0),
            new MeshVertex(b.Place(b1, 0), b.Up, colour, finish, shade1), new MeshVertex(a.Place(a1, 0), a.Up, colour, finish, shade1));
    }

    private void AddSide(MeshBuilder mesh, Row a, Row b, int side, int metres, Grade grade)
    {
        if (side < 0 ? b.JoinsLeft || a.JoinsLeft : b.JoinsRight || a.JoinsRight)
        {
            return;
        }
        Vector3 colour = grade == Grade.Far ? (look.KerbAlternate + look.Kerb) / 2 : metres / 3 % 2 == 0 ? look.KerbAlternate : look.Kerb;
        byte finish = (byte)(!look.Luminous ? Finish.Satin : grade == Grade.Far ? Finish.Signal : metres / 3 % 2 == 1 ? Finish.Glow : Finish.Satin);
        Profile[] profile = b.Sides switch { "wall" => s_wall, "rail" => s_rail, "open" => s_deck, _ => grade == Grade.Fine ? s_kerb : s_coarseKerb };
        Along(mesh, a, b, side, profile, q => (b.Sides == "open" ? look.Surface * 0.8f : colour, b.Sides == "open" ? (byte)0 : finish), 1, 1, q => q == 0 ? 0.6f : 1);
        if (b.Sides == "rail")
        {
            Along(mesh, a, b, side, s_deck, _ => (look.Surface * 0.7f, 0), 1, 1, _ => 0.9f);
        }
        else if (!b.HasVerge && b.Sides != "open")
        {
            Along(mesh, a, b, side, s_slab, _ => (look.Surface * 0.7f, 0), 1, 1, _ => 0.9f);
        }
        if (!b.HasVerge || !a.HasVerge)
        {
            return;
        }
        float roomA = Math.Clamp(((side < 0 ? a.RoomLeft : a.RoomRight) - 1.1f) / 6.2f, 0.02f, 1), roomB = Math.Clamp(((side < 0 ? b.RoomLeft : b.RoomRight) - 1.1f) / 6.2f, 0.02f, 1);
        Along(mesh, a, b, side, grade == Grade.Fine ? s_verge : s_coarseVerge, q => (q == 0 ? look.VergeInner : look.Verge, 0), roomA, roomB, q => q == 0 ? 0.72f : 1);
    }

    /// <summary>A bridge is a slab that is also seen from below.</summary>
    private void AddUnderside(MeshBuilder mesh, Row a, Row b)
    {
        const float thickness = 0.7f, beyond = 0.95f;
        mesh.Quad(Corner(a, a.Left - beyond), Corner(a, a.Right + beyond), Corner(b, b.Right + beyond), Corner(b, b.Left - beyond));

        MeshVertex Corner(Row row, float across) => new(row.Place(across, -thickness), -row.Up, Vector3.Lerp(look.Surface, Vector3.One, 0.3f), 0);
    }

    /// <summary>Draws a profile out along the road. Width beyond its first point may be narrowed.</summary>
    private static void Along(MeshBuilder mesh, Row a, Row b, int side, Profile[] profile, Func<int, (Vector3 Colour, byte Finish)> paint, float widthA, float widthB, Func<int, float> shade)
    {
        for (int q = 0; q + 1 < profile.Length; q++)
        {
            (Vector3 colour, byte finish) = paint(q);
            MeshVertex a0 = Vertex(a, profile[q], widthA, shade(q)), a1 = Vertex(a, profile[q + 1], widthA, 1), b0 = Vertex(b, profile[q], widthB, shade(q)), b1 = Vertex(b, profile[q + 1], widthB, 1);
            if (side > 0)
            {
                mesh.Quad(a0, b0, b1, a1);
            }
            else
            {
                mesh.Quad(a1, b1, b0, a0);
            }

            MeshVertex Vertex(Row row, Profile point, float width, float shaded)
            {
                float beyond = profile[0].Beyond + ((point.Beyond - profile[0].Beyond) * width);
                Vector3 normal = Vector3.Normalize((row.Across * (point.Out * side)) + (row.Up * point.Up));
                return new MeshVertex(row.Place((side < 0 ? row.Left : row.Right) + (side * beyond), point.Height), normal, colour, finish, shaded);
            }
        }
    }

    /// <summary>The broken lines between lanes lie a finger's breadth above the road.</summary>
    private void AddDashes(MeshBuilder mesh, string road, RoadLine line, double start, double end)
    {
        const double every = 7.5, length = 3;
        byte finish = (byte)(look.Luminous ? Finish.Signal : Finish.Matt);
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
                double far = lane >= 3 ? course.Offset(road, lane, s + length) + 1.5 : course.Offset(road, lane + 1, s + length) - 1.5;
                (double left, double right) = course.EdgesAt(road, s);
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

    /// <summary>Whether a place on the main road belongs to a fork that begins or ends there.</summary>
    private bool IsInGore(string road, double s, double offset)
    {
        foreach (RoadFork fork in course.Forks)
        {
            if (road.Length == 0 && ((s > fork.Start && s < fork.Start + fork.Part) || (s > fork.End - fork.Join && s < fork.End)))
            {
                return fork.Lanes[0] == 1 ? offset < Course.Slot(fork.Stay[0]) - 1 : offset > Course.Slot(fork.Stay[^1]) + 1;
            }
        }
        return false;
    }

    private readonly record struct Profile(float Beyond, float Height, float Out, float Up);

    private sealed record Row(Vector3 Middle, Vector3 Across, Vector3 Up, float Left, float Right)
    {
        public string Surface { get; init; } = "";
        public string Sides { get; init; } = "";
        public bool HasVerge { get; init; }
        public bool JoinsLeft { get; init; }
        public bool JoinsRight { get; init; }
        public float RoomLeft { get; init; }
        public float RoomRight { get; init; }

        public Vector3 Place(float across, float above) => Middle + (Across * across) + (Up * above);
    }
}
