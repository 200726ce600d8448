using Corvane.Platform;
using Corvane.Race.Track;

namespace Corvane.Race.Presentation;

/// <summary>Sets plants, houses, posts, boards and everything else that stands beside or lies on the road.</summary>
internal sealed class Furniture(Course course, ZoneLook zone, Terrain terrain, Footing footing, RoadCuts cuts)
{
    private const float TileSize = 20;

    /// <summary>A thing lower than this ends near; nobody misses it from afar.</summary>
    private const float LowHeight = 2.6f;
    private const float LowFarthest = 70;
    private const float TallFarthest = 260;

    /// <summary>Where tracks are to have few details, one low plant in so many is left; everything else stands where it always does.</summary>
    private const int SparseUndergrowth = 2;

    /// <summary>What lies on a pier under the bridge: low, but seen as far as the pier.</summary>
    private const string PierHead = "pier_head";

    /// <summary>Bends sharper than this have boards, and only thin things inside.</summary>
    private const double SharpRadius = 130;

    /// <summary>From afar a thing is drawn with fewer triangles: each grade serves from its distance on.</summary>
    private static readonly (int Grade, float From)[] s_grades = [(1, 0), (2, 12), (4, 55)];

    /// <summary>A landmark is large and looked at from everywhere, so its outline stays round.</summary>
    private const float LandmarkNear = 160;

    /// <summary>Low things are many, and hide one another.</summary>
    private static readonly (int Grade, float From)[] s_lowGrades = [(2, 0), (4, 28)];

    /// <summary>How far beside the road posts and boards stand.</summary>
    private const float PostAway = 1.6f;
    private const float BoardAway = 3;

    private const int ManyTriangles = 600;
    private const int FewTriangles = 110;

    /// <summary>The number of the grade that throws the shadows.</summary>
    private const int ShadowGrade = 1;

    /// <summary>However broad its crown, no plant's foot is broader; houses have cellars.</summary>
    private const float WidestFoot = 0.7f;

    /// <summary>How far beside the road the camera may be when it follows a racer.</summary>
    private const float CameraBesideRoad = 3;

    /// <summary>Where a lamp burns, and its colour.</summary>
    private static readonly Vector3 s_flame = new(-1.7f, 3.8f, 0);
    private static readonly Colour s_lampLight = Colour.Parse("#FFB347");

    /// <summary>What wears the zone's kerb colour.</summary>
    private static readonly HashSet<string> s_signs = ["post", "chevron", "arch", "flag"];
    private static readonly Vector3 s_signColour = new(1, 0.353f, 0.29f);

    /// <summary>No two balloons are alike.</summary>
    private static readonly Vector3 s_balloonColour = new(1, 0.761f, 0.18f);
    private static readonly Vector3[] s_balloons = [new(1, 0.35f, 0.37f), s_balloonColour, new(0.58f, 0.36f, 0.95f), new(0.16f, 0.71f, 0.68f), new(1, 0.55f, 0.2f)];

    private static readonly Vector3[] s_crowd =
        [new(1, 0.49f, 0.12f), new(0.07f, 0.6f, 1), new(0.45f, 0.8f, 0.2f), new(0.94f, 0.15f, 0.55f), new(1, 0.8f, 0.15f), new(0.6f, 0.35f, 0.95f), new(0.1f, 0.8f, 0.75f), new(1, 1, 1)];

    private readonly Dictionary<(int, int, bool, int), List<Thing>> m_tiles = [];
    private readonly Dictionary<Model, int> m_changes = [];
    private readonly Dictionary<ModelData, (MeshVertex[] Vertices, int[] Triangles)> m_merged = [];
    private readonly List<(Vector2 Place, float Radius)> m_taken = [];
    private readonly Rng m_random = new(StableHash(course.Name));

    public void Build(StaticScenery scenery)
    {
        PlaceLandmark(scenery);
        PlaceThings();
        KeepClearOfBelts();
        PlacePosts();
        PlaceBoards();
        PlacePiers();
        Put("arch", course.Main.Frame(0).Position, course.Main.Heading(0));
        foreach (RoadFrame pad in course.Rows.Where(row => row.Kind == "Pads").SelectMany(course.Stand))
        {
            Put("dashpad", Matrix4x4.CreateFromQuaternion(pad.Rotation) * Matrix4x4.CreateTranslation(pad.Position));
        }
        foreach (Planting plant in zone.Plants)
        {
            Plant(plant);
        }
        LightLamps(scenery);
        foreach (((int, int, bool IsLow, int Changes) tile, List<Thing> things) in m_tiles)
        {
            float farthest = tile.IsLow ? LowFarthest : TallFarthest;
            (int Grade, float From)[] grades = tile.IsLow ? s_lowGrades : s_grades;
            float away = AwayFromRoad(things);

            // finer grades than are ever seen from the road would only take memory
            int finest = Math.Max(0, Array.FindLastIndex(grades, grade => grade.From <= away)), next;
            for (int i = finest; i < grades.Length && away < farthest; i = next)
            {
                next = Enumerable.Range(i + 1, grades.Length - i).First(grade => grade == grades.Length || (tile.Changes >> grade & 1) == 1);
                var mesh = new MeshBuilder();
                foreach (Thing thing in things)
                {
                    mesh.Model(Merged(DataOf(thing.Model, grades[i].Grade)), thing.Place, thing.Tint, RepaintOf(thing));
                }
                float to = next < grades.Length ? Math.Min(grades[next].From, farthest) : farthest;
                scenery.Add(mesh.Build(), to, casts: Math.Max(ShadowGrade, finest) is var shadow && shadow >= i && shadow < next, nearest: i == finest ? 0 : grades[i].From, fades: to == farthest);
            }
        }
    }

    private (MeshVertex[] Vertices, int[] Triangles) Merged(ModelData model)
    {
        if (!m_merged.TryGetValue(model, out (MeshVertex[], int[]) merged))
        {
            m_merged.Add(model, merged = model.Merge());
        }
        return merged;
    }

    /// <summary>How near the camera comes to things, in metres.</summary>
    private float AwayFromRoad(List<Thing> things) =>
        things.Min(thing => terrain.RoadAt(thing.Place.M41, thing.Place.M43).Away - (Radius(thing.Model) * thing.Place.GetRow(0).AsVector3().Length())) - CameraBesideRoad;

    /// <summary>Houses, of which a town has hundreds, do without the first grade; what is simple keeps it as long as the second one would serve.</summary>
    private static ModelData DataOf(Model model, int grade) => model.Data(grade > 2 ? grade : model.Data(1).TriangleCount switch
    {
        > ManyTriangles => 2,
        < FewTriangles => 1,
        _ => grade,
    });

    /// <summary>One bit for each grade that differs from the finer one: simple models have only one or two.</summary>
    private int ChangesOf(Model model, (int Grade, float From)[] grades)
    {
        if (!m_changes.TryGetValue(model, out int changes))
        {
            for (int i = 1; i < grades.Length; i++)
            {
                changes |= DataOf(model, grades[i].Grade).TriangleCount != DataOf(model, grades[i - 1].Grade).TriangleCount ? 1 << i : 0;
            }
            m_changes.Add(model, changes);
        }
        return changes;
    }

    /// <summary>The same on every machine and in every run.</summary>
    private static int StableHash(string text) => text.Aggregate(17, (hash, letter) => unchecked((hash * 31) + letter));

    private void PlaceLandmark(StaticScenery scenery)
    {
        Landmark mark = course.Landmark;
        Model model = Resources.Load<Model>(zone.Landmark)!;
        Matrix4x4 place = Matrix4x4.CreateScale((float)mark.Scale) * Matrix4x4.CreateRotationY((float)(mark.Turn * Math.PI / 180))
            * Matrix4x4.CreateTranslation((float)mark.X, terrain.At(mark.X, mark.Z).Height + (float)mark.Height, (float)mark.Z);
        foreach ((int grade, float from, float to) in ((int, float, float)[])[(0, 0, LandmarkNear), (1, LandmarkNear, 2000)])
        {
            var mesh = new MeshBuilder();
            mesh.Model(model.Data(grade), place, Vector3.One);
            scenery.Add(mesh.Build(), to, casts: grade == 1, nearest: from);
        }
        m_taken.Add((new Vector2((float)mark.X, (float)mark.Z), 0.8f * Radius(model) * (float)mark.Scale));
    }

    private void PlaceThings()
    {
        foreach (SceneryThing thing in course.Scenery())
        {
            Model model = Resources.Load<Model>(thing.Model)!;
            float height = (float)thing.Height + footing.Above(thing.X, thing.Z);
            Put(thing.Model, new Vector3((float)thing.X, height, (float)thing.Z), thing.Heading, (float)thing.Scale);
            m_taken.Add((new Vector2((float)thing.X, (float)thing.Z), Radius(model) * (float)thing.Scale));
            if (thing.Model == "stand")
            {
                SeatCrowd(new Vector3((float)thing.X, height, (float)thing.Z), thing.Heading);
            }
        }
    }

    /// <summary>Nothing grows where a belt stands.</summary>
    private void KeepClearOfBelts()
    {
        const int every = 3;
        foreach (Ride belt in course.Rides.Where(ride => ride.Every > 0))
        {
            foreach (((double X, double Z, double) from, (double X, double Z, double) to) in belt.Stops.Zip(belt.Stops.Skip(1)))
            {
                (Vector2 start, Vector2 end) = (new((float)from.X, (float)from.Z), new((float)to.X, (float)to.Z));
                int count = (int)(Vector2.Distance(start, end) / every);
                m_taken.AddRange(Enumerable.Range(0, count + 1).Select(i => (Vector2.Lerp(start, end, (float)i / Math.Max(count, 1)), (float)every)));
            }
        }
    }

    private void SeatCrowd(Vector3 place, double heading)
    {
        for (int row = 0; row < 4; row++)
        {
            for (float x = -6.2f; x < 6.5f; x += 1.05f)
            {
                if (m_random.Range(0, 6) > 0)
                {
                    var seat = new Vector3(x + m_random.Range(-0.15f, 0.15f), 0.8f * (row + 1), 1.5f * row);
                    Vector3 there = place + Vector3.Transform(seat, Matrix4x4.CreateRotationY((float)heading));
                    Put("fan", there, heading, m_random.Range(0.85f, 1.15f), s_crowd[m_random.Range(0, s_crowd.Length)]);
                }
            }
        }
    }

    /// <summary>Lamps have a halo.</summary>
    private void LightLamps(StaticScenery scenery)
    {
        foreach (Thing lamp in m_tiles.Values.SelectMany(things => things).Where(thing => thing.Name == "lantern"))
        {
            var halo = new SceneObject("lamp light", scenery.Transform);
            halo.Transform.Position = Vector3.Transform(s_flame, lamp.Place);
            Glow glow = halo.AddComponent<Glow>();
            (glow.Colour, glow.Radius, glow.Strength, glow.CullDistance) = (s_lampLight, 2.4f, 0.5f, 130);
        }
    }

    private void PlacePosts()
    {
        foreach ((string road, RoadLine line) in course.Roads)
        {
            for (double s = 6; s < line.Length; s += 12)
            {
                if (course.IsWithin(course.Jumps, road, s) || course.Stretches.Any(stretch => stretch.Sides is not null && course.IsWithin([stretch], road, s)))
                {
                    continue;
                }
                RoadCut cut = cuts.At(road, s, s);
                foreach (int side in (ReadOnlySpan<int>)[-1, 1])
                {
                    Vector3 place = cut.Beside(side, PostAway);
                    if (cut.HasVergeUpTo(side, PostAway) && terrain.RoadAt(place.X, place.Z).Away > 1.2f)
                    {
                        Put("post", place, line.Heading(s));
                    }
                }
            }
        }
    }

    /// <summary>Boards outside of sharp bends point the way.</summary>
    private void PlaceBoards()
    {
        foreach ((string road, RoadLine line) in course.Roads)
        {
            foreach (RoadBend bend in line.Bends.Where(bend => bend.Radius < SharpRadius && Math.Abs(bend.Turn) > 0.5))
            {
                for (double s = bend.Start + 8; s < bend.End - 4; s += 7.5)
                {
                    RoadCut cut = cuts.At(road, s, s);
                    int outside = bend.Turn > 0 ? -1 : 1;
                    Vector3 place = cut.Beside(outside, BoardAway);
                    if (cut.HasVergeUpTo(outside, BoardAway) && terrain.RoadAt(place.X, place.Z).Away > 2)
                    {
                        // turned a little towards those who come
                        Matrix4x4 turn = Matrix4x4.CreateRotationY((float)(line.Heading(s) - (0.35 * Math.Sign(bend.Turn))));
                        Put("chevron", Matrix4x4.CreateScale(bend.Turn > 0 ? 1 : -1, 1, 1) * turn * Matrix4x4.CreateTranslation(place));
                    }
                }
            }
        }
    }

    /// <summary>High bridges stand on piers, where no other road runs below.</summary>
    private void PlacePiers()
    {
        const double every = 32, highest = 3.5;
        foreach (RoadStretch bridge in course.Stretches.Where(stretch => stretch.Deck is not null && !zone.FloatsInClouds))
        {
            RoadLine line = course.Roads[bridge.Road];
            for (double s = bridge.Start + (every / 4); s < bridge.End; s += every)
            {
                RoadFrame deck = line.Frame(s);
                Vector3 place = deck.Position;
                if (place.Y - terrain.At(place.X, place.Z).Height > highest && terrain.RoomBeside(bridge.Road, s, place with { Y = terrain.LowestRoad }) > 5)
                {
                    Put("pier", place, line.Heading(s));
                    Put(PierHead, Matrix4x4.CreateFromQuaternion(deck.Rotation) * Matrix4x4.CreateTranslation(place));
                }
            }
        }
    }

    /// <summary>Scatters a plant beside the road, densest near it, and clear of all roads, waters and things.</summary>
    private void Plant(Planting plant)
    {
        Model model = Resources.Load<Model>(plant.Model)!;
        float radius = Radius(model);
        int every = IsLow(model) && !SupportedFeatures.IsFeatureSupported(SupportedFeatures.FeatureType.MediumDetailTracks) ? SparseUndergrowth : 1;
        double length = course.Roads.Values.Sum(line => line.Length);
        int many = (int)(plant.InHundredMetres * length / 100), placed = 0;
        for (int tries = 0; placed < many && tries < many * 12; tries++)
        {
            (string road, double s) = RoadPlace(m_random.Range(0f, (float)length));
            RoadLine line = course.Roads[road];
            float size = m_random.Range(0.8f, 1.6f), away = plant.Nearest + ((plant.Farthest - plant.Nearest) * MathF.Pow(m_random.Range(0f, 1f), 1.7f));
            int side = m_random.Range(0, 2) == 0 ? -1 : 1;
            float thinning = m_random.Range(0f, 1f);
            if (course.Stretches.FirstOrDefault(stretch => course.IsWithin([stretch], road, s)) is { } stretch && thinning > stretch.Plants)
            {
                continue;
            }
            (double left, double right) = course.EdgesAt(road, s);
            Vector3 place = line.Frame(s, side < 0 ? left - away : right + away).Position;
            (float height, _) = terrain.At(place.X, place.Z);
            bool hidesBend = radius > 2.5f && away < 40 && line.Curvature(s) * side > 1 / SharpRadius;
            if (hidesBend || height < (zone.Water?.Level ?? -1000) + 0.4f || terrain.RoadAt(place.X, place.Z).Away < Math.Max(plant.Nearest - 0.5f, (radius * size) - 1.5f) || IsTaken(place, radius * size * 0.6f))
            {
                continue;
            }
            placed++;
            float foot = zone.FloatsInClouds ? height : footing.Under(place.X, place.Z, Math.Min(radius * size * 0.5f, WidestFoot));
            var stand = new Vector3(place.X, foot - (0.1f * size) + m_random.Range(plant.Lowest, plant.Highest), place.Z);
            float heading = m_random.Range(0f, MathF.Tau);
            if (placed % every == 0)
            {
                Put(plant.Model, stand, heading, size);
            }
            if (radius > 2.5f)
            {
                m_taken.Add((new Vector2(place.X, place.Z), radius * size * 0.5f));
            }
        }
    }

    /// <summary>The place at a distance along all roads, one after the other.</summary>
    private (string Road, double S) RoadPlace(double distance)
    {
        foreach ((string road, RoadLine line) in course.Roads)
        {
            if (distance < line.Length)
            {
                return (road, distance);
            }
            distance -= line.Length;
        }
        return ("", 0);
    }

    private Repaint? RepaintOf(Thing thing) => thing.Name switch
    {
        "balloon" => new Repaint(s_balloonColour, s_balloons[(int)MathF.Abs(thing.Place.M41 + thing.Place.M43) % s_balloons.Length]),
        _ => s_signs.Contains(thing.Name) ? new Repaint(s_signColour, zone.Road.Kerb) : null,
    };

    private bool IsTaken(Vector3 place, float radius)
    {
        foreach ((Vector2 other, float otherRadius) in m_taken)
        {
            if (Vector2.Distance(other, new Vector2(place.X, place.Z)) < radius + otherRadius)
            {
                return true;
            }
        }
        return false;
    }

    private static float Radius(Model model) => model.Mesh(3).Bounds.Extents is var size ? Math.Max(size.X, size.Z) : 0;

    private static bool IsLow(Model model) => model.Mesh(3).Bounds.Extents.Y * 2 < LowHeight;

    private void Put(string model, Vector3 place, double heading, float scale = 1, Vector3? tint = null) =>
        Put(model, Matrix4x4.CreateScale(scale) * Matrix4x4.CreateRotationY((float)heading) * Matrix4x4.CreateTranslation(place), tint);

    private void Put(string name, Matrix4x4 place, Vector3? tint = null)
    {
        Model model = Resources.Load<Model>(name)!;
        bool isLow = name != PierHead && IsLow(model);
        (int, int, bool, int) tile = ((int)MathF.Floor(place.M41 / TileSize), (int)MathF.Floor(place.M43 / TileSize), isLow, ChangesOf(model, isLow ? s_lowGrades : s_grades));
        if (!m_tiles.TryGetValue(tile, out List<Thing>? things))
        {
            m_tiles.Add(tile, things = []);
        }
        things.Add(new Thing(model, place, tint ?? Vector3.One, name));
    }

    private readonly record struct Thing(Model Model, Matrix4x4 Place, Vector3 Tint, string Name);
}
