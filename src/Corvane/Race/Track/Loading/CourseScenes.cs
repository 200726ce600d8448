/*
 * Finds the course files in a folder and builds a whole track scene from one of them when Fill is
 * called. The constructor looks only at the root element of each file, to map scene names to files
 * and to collect zones; Read makes a new Course on every call. Build hangs pieces, start grid,
 * rings, lesson gates, finish line and scenery under one root object. Rows of other things are
 * only handed to TrackSpawning as templates and places, and it creates them once the race is
 * known.
 */
using System.Xml;
using Corvane.Race.Presentation;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Race.Track;

/// <summary>Makes track scenes from course files: pieces, grid, finish line and what racers drive through.</summary>
public sealed class CourseScenes : ISceneSource
{
    private readonly string[] m_scenes;
    private readonly Dictionary<string, string> m_files = [];

    public CourseScenes(string folder)
    {
        foreach (string file in Directory.GetFiles(folder, "*.xml"))
        {
            if (SceneOf(file) is { } scene)
            {
                // If two files name the same scene, the one listed later wins.
                m_files[scene] = file;
            }
        }
        // Sorting keeps the indices of IndexOf independent of the order in which the folder lists
        // its files.
        m_scenes = [.. m_files.Keys.Order(StringComparer.Ordinal)];
    }

    /// <summary>Where the courses lie.</summary>
    public HashSet<string> Zones { get; } = [];

    /// <summary>
    /// An unknown name gives -1.
    /// </summary>
    public int IndexOf(string name) => Array.IndexOf(m_scenes, name);

    /// <summary>The course that a scene is made of.</summary>
    public Course Read(string scene) => new(m_files.GetValueOrDefault(scene) ?? throw new CourseException($"there is no course for '{scene}'"));

    public void Fill(Scene scene) => Build(Read(scene.Name));

    /// <summary>Reads the first line only. A file that is damaged farther on fails when its course is loaded, and harms no other.</summary>
    private string? SceneOf(string file)
    {
        try
        {
            using var reader = XmlReader.Create(file);
            reader.MoveToContent();
            // The zone is kept even if the file names no scene and so gets no entry in m_files.
            if (reader.GetAttribute("zone") is { } zone)
            {
                Zones.Add(zone);
            }
            return reader.GetAttribute("scene");
        }
        catch (XmlException damage)
        {
            // Only damaged XML is passed over; a file that cannot be opened still ends the
            // constructor with its exception.
            QXOutput.LogError($"Course '{file}' cannot be read: {damage.Message}");
            return null;
        }
    }

    private static void Build(Course course)
    {
        var root = new SceneObject(course.Name);
        // The root stays inactive until the last line, so that its components start with the tree
        // complete. TrackSpawning, for one, goes through its list once and would miss rows added
        // later.
        root.SetActive(false);
        RuntimeTrackPiece[] pieces = CoursePieces.Build(course);
        // AddGrid creates its objects while it is enumerated, so it is run through once, into an
        // array. Its 12 points split into 11 for the grid and the fallback.
        StartPoint[] grid = [.. AddGrid(course, pieces, root.Transform)];
        root.AddComponent<TrackNew>().Build(course, pieces, grid[..^1], grid[^1]);
        root.AddComponent<TrackRespawnPoints>();
        AddRings(course, root);
        TrackSpawning spawning = root.AddComponent<TrackSpawning>();
        foreach (RoadRow row in course.Rows.Where(row => row.Kind != "Rings"))
        {
            spawning.Add(InstancesOf(course, row));
        }
        AddLessons(course, root.Transform);
        RoadFrame line = course.Main.Frame(0);
        EngineObject.Instantiate(Engine.Resources.Load<SceneObject>("finish_line")!, line.Position, line.Rotation, root.Transform);
        Landscape.Build(course, root);
        AmbientSoundsController.Build(course, root.Transform);
        root.SetActive(true);
    }

    /// <summary>The places on the grid; the last one is the fallback.</summary>
    private static IEnumerable<StartPoint> AddGrid(Course course, RuntimeTrackPiece[] pieces, Transform parent)
    {
        (StartPoint.FormationType Formation, (int Lane, double Behind)[] Places)[] formations =
        [
            (StartPoint.FormationType.TriangleATeam3Character, [(2, 14), (1, 22), (2, 30)]),
            (StartPoint.FormationType.TriangleBTeam3Character, [(4, 14), (5, 22), (4, 30)]),
            (StartPoint.FormationType.Line4Team1Character, [(1, 14), (2, 14), (4, 14), (5, 14)]),
            (StartPoint.FormationType.ForwardATeam1Character, [(3, 5)]),
            (0, [(3, 38)]),
        ];
        // The order counts: Build takes the last point as the fallback, so a new formation belongs
        // before the final entry.
        foreach ((StartPoint.FormationType formation, (int, double)[] places) in formations)
        {
            for (int i = 0; i < places.Length; i++)
            {
                (int lane, double behind) = places[i];
                // A negative distance on a closed road counts back from the finish line, so 14 m
                // behind lies at Length - 14. The point must be placed before the nearest piece is
                // sought, since the search uses its position.
                StartPoint point = Place<StartPoint>("start", course.Main.Frame(-behind, Course.Slot(lane)), parent);
                (point.Formation, point.FormationIndex, point.TrackPieceID) = (formation, i, pieces.MinBy(piece => DistanceTo(piece, point))!.Identifier);
                yield return point;
            }
        }
    }

    private static float DistanceTo(RuntimeTrackPiece piece, Component thing)
    {
        piece.Spline.FindNearestPointOnSpline(thing.Transform.Position, null, out float squared, -1);
        // AddGrid only compares these values, and squares rank in the same order as the distances.
        return squared;
    }

    private static void AddRings(Course course, SceneObject root)
    {
        root.AddComponent<TrackRing3DRendering>();
        TrackRingManager rings = root.AddComponent<TrackRingManager>();
        foreach (RoadRow row in course.Rows.Where(row => row.Kind == "Rings"))
        {
            // Each row makes one streak. Rings go to the manager as places, without a template
            // from the spawner.
            rings.Add(new RingStreak([.. course.Stand(row).Select(place => new Ring(Ring.Type.Gold, place.Position, place.Rotation))]));
        }
    }

    /// <summary>Each stands twice: whoever begins to wait just after the first one hears the second.</summary>
    private static void AddLessons(Course course, Transform parent)
    {
        const double ToSecond = 40;
        foreach ((double distance, string action, string element) in course.Lessons)
        {
            Add(distance, element);
            // The second gate gives the same action, but the lesson's element name goes to the
            // first alone. On a closed road a second gate past the finish line lands at the start
            // of the lap.
            Add(distance + ToSecond, "");

            void Add(double at, string name)
            {
                RoadFrame place = course.Main.Frame(at);
                SceneObject gate = EngineObject.Instantiate(Engine.Resources.Load<SceneObject>("lesson_gate")!, place.Position, place.Rotation, parent);
                gate.GetComponent<FTUEActionGenerator>()!.SetAction(action);
                gate.GetComponent<ElementIdentifier>()!.SetID(name);
            }
        }
    }

    /// <summary>A row of things on the road, as the spawner wants to know it.</summary>
    private static TrackSpawning.TemplateInstance InstancesOf(Course course, RoadRow row)
    {
        // Kinds other than these three must name a Model. TrackSpawning throws when it finds no
        // object for the template.
        string template = row.Kind switch { "Boxes" => "item_box", "Pads" => "dash_pad", "Gates" => "speed_gate", _ => row.Model! };
        RoadFrame[] places = [.. course.Stand(row)];
        // A row that walks becomes one thing that goes from the first place to the last, not one
        // thing per place. A row of three places and a Walk of 4 gives a single entry with 4 as
        // its CrossingSeconds. Such a row needs at least one place.
        TrackSpawning.TemplateSpawnData[] spawnData = row.Walk > 0
            ? [new(places[0].Position, places[0].Rotation, places[^1].Position, (float)row.Walk)]
            : [.. places.Select(place => new TrackSpawning.TemplateSpawnData(place.Position, place.Rotation))];
        // The one word in Only is tried against all three enums, with case mattering. TimeTrial1P,
        // a RaceMode, fills the list of modes; a list whose enum lacks the word stays empty and so
        // admits every race, as it does without a word.
        return new TrackSpawning.TemplateInstance(template, spawnData)
        {
            ExclusiveToRaceTypes = Named<RaceType>(row.Only),
            ExclusiveToRaceModes = Named<RaceMode>(row.Only),
            ExclusiveToGameplayModifiers = Named<GameplayModifier>(row.Only),
        };
    }

    /// <summary>The value that a word names, if it names one of this kind.</summary>
    private static T[] Named<T>(string? word) where T : struct, Enum => Enum.TryParse(word, out T value) ? [value] : [];

    private static T Place<T>(string name, RoadFrame frame, Transform parent) where T : Component, new()
    {
        var made = new SceneObject(name, parent);
        // The position is set before the component is added, so the component finds itself in
        // place from the beginning.
        made.Transform.SetPositionAndRotation(frame.Position, frame.Rotation);
        return made.AddComponent<T>();
    }
}
