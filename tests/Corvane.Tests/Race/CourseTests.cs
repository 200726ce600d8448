using System.Runtime.CompilerServices;
using Corvane.Data.Courses;
using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Corvane.Race.Track;
using Corvane.Screens.Flow;
using Corvane.Ui.Framework;
using Quillon;
using Tarvo.Enums;

namespace Corvane.Tests;

public class CourseTests
{
    public static TheoryData<string> Courses => [.. Directory.GetFiles(Path.Combine(Paths.Shipped, "tracks"), "*.xml").Select(file => new Course(file).Scene)];

    [Theory]
    [MemberData(nameof(Courses))]
    public void A_walker_follows_every_lane_through_every_fork_for_three_laps(string scene)
    {
        using var race = new RaceRunner();
        race.Start(scene);
        Assert.True(race.RunUntil(() => RaceWorldInformation.Instance?.LapLength > 0, 5));
        RuntimeTrackPiece[] pieces = [.. TracksLoader.Instance!.CurrentTrack!.Pieces];
        var walked = new HashSet<RuntimeTrackPiece>();
        // lanes that come out of a neighbour are reached by nobody who stays on his lane: they are walked from their beginning
        IEnumerable<RuntimeTrackPiece> beginnings = pieces.Where(piece => piece.ChunkID == 0 || pieces.All(other => other.NextPiece != piece));
        foreach (RuntimeTrackPiece beginning in beginnings)
        {
            WalkThreeLaps(beginning, walked);
        }
        Assert.Equal(pieces.Length, walked.Count);
        Assert.Empty(race.Problems);
    }

    [Fact]
    public void As_long_as_a_fork_touches_the_main_road_both_lie_at_one_height()
    {
        Course[] forked = [.. Directory.GetFiles(Path.Combine(Paths.Shipped, "tracks"), "*.xml").Select(file => new Course(file)).Where(course => course.Forks.Count > 0)];
        Assert.NotEmpty(forked);
        foreach ((Course course, RoadFork fork) in forked.SelectMany(course => course.Forks.Select(fork => (course, fork))))
        {
            double edge = Course.Slot(fork.Lanes[0] == 1 ? fork.Lanes[^1] : fork.Lanes[0]);
            for (double s = 0; s < fork.Part; s++)
            {
                Assert.Equal(course.Main.Frame(fork.Start + s, edge).Position.Y, fork.Line.Frame(s, edge).Position.Y, 0.15);
            }
            for (double s = 0; s < fork.Join; s++)
            {
                Assert.Equal(course.Main.Frame(fork.End - s, edge).Position.Y, fork.Line.Frame(fork.Line.Length - s, edge).Position.Y, 0.15);
            }
        }
    }

    [Fact]
    public void Loading_and_unloading_leaves_nothing_behind()
    {
        using var race = new RaceRunner();
        List<WeakReference> gone = [.. LoadAndUnload(race)];
        int objects = RaceRunner.CountObjects();
        for (int i = 0; i < 5; i++)
        {
            gone.AddRange(LoadAndUnload(race));
        }
        Assert.Equal(objects, RaceRunner.CountObjects());
        LoadAndUnload(race);                // the race before is kept until then, for what may still be told of it
        for (int i = 0; i < 10 && gone.Any(part => part.IsAlive); i++)
        {
            GC.Collect();
            GC.WaitForPendingFinalizers();
        }
        Assert.Empty(gone.Select(part => part.Target?.GetType().Name).OfType<string>().Distinct());
        Assert.Empty(race.Problems);
    }

    [Theory]
    [InlineData("glissade_track_Medium_exported", "glissade_track_Medium_exported")]
    [InlineData("nowhere_track_Easy_exported", "dunmere_track_Easy_exported")]
    public void Where_no_course_is_named_the_one_chosen_last_is_loaded(string chosen, string loaded)
    {
        using var race = new RaceRunner();
        TracksLoader.SetFallbackTrack(chosen);
        TracksLoader tracks = new SceneObject("tracks").AddComponent<TracksLoader>();
        tracks.StartRoutine(tracks.LoadTrack(""));
        Assert.Equal(loaded, tracks.CurrentTrackName);
    }

    [Fact]
    public void A_course_that_cannot_load_ends_the_race_with_an_error()
    {
        using var race = new RaceRunner();
        AppFlow.Instance!.OpenMenus();
        GameFlow.Instance!.StartLocalRace(new LocalSetupData
        {
            TrackDefinition = new TrackDefinition(new ClientDataApi.TrackDefinition { SceneName = "nowhere_track_Easy_exported" }),
            CharactersTeamA = [Characters.Zephro],
            CharactersTeamB = [Characters.Kestra],
        });
        Assert.True(race.RunUntil(() => !GameFlow.Instance!.RaceFlowInProgress, 10), "the race hangs");
        Assert.Contains(race.Problems, problem => problem.Contains("nowhere_track_Easy_exported", StringComparison.Ordinal));
        Assert.True(race.RunUntil(() => DialogSystem.Instance.IsPageOpen(DialogPageIdentifier.general_information), 5), "the player is not told");
        race.Start();
        Assert.True(race.RunUntil(() => RaceRunner.Session.IsRunning, 20), "no race after the one that failed");
    }

    [Fact]
    public void A_race_that_cannot_begin_ends_with_an_error_and_the_next_one_begins()
    {
        using var race = new RaceRunner();
        AppFlow.Instance!.OpenMenus();
        ProcessManager.RegisterSystem(new Squatter(), ProcessManager.GetDefaultName<RaceManager>());
        race.Start();
        Assert.True(race.RunUntil(() => !GameFlow.Instance!.RaceFlowInProgress, 20), "the race hangs");
        Assert.True(race.RunUntil(() => DialogSystem.Instance.IsPageOpen(DialogPageIdentifier.general_information), 5), "the player is not told");
        ProcessManager.UnregisterSystem<RaceManager>();
        race.Start();
        Assert.True(race.RunUntil(() => RaceRunner.Session.IsRunning, 20), "no race after the one that failed");
    }

    /// <summary>Keeps the race's own manager from its place.</summary>
    private sealed class Squatter : ISystem;

    /// <summary>The session, the course, the racers and all else that came with the race.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static WeakReference[] LoadAndUnload(RaceRunner race)
    {
        Scene[] before = [.. Scenes.All];
        race.Start();
        Assert.True(race.RunUntil(() => RaceRunner.Session.IsRunning, 20));
        Scene[] came = [.. Scenes.All.Except(before)];
        List<Component> parts = [];
        Scenes.FindComponents(includeInactive: true, parts);
        WeakReference[] ofRace = [new(RaceRunner.Session), .. parts.Where(part => came.Contains(part.SceneObject.Scene)).Select(part => new WeakReference(part))];
        GameFlow.Instance!.LeaveRace();
        Assert.True(race.RunUntil(() => !GameFlow.Instance!.RaceFlowInProgress, 10));
        race.Frames(2);
        return ofRace;
    }

    private static void WalkThreeLaps(RuntimeTrackPiece piece, HashSet<RuntimeTrackPiece> walked)
    {
        RaceWorldInformation world = RaceWorldInformation.Instance!;
        (float half, int laps) = (world.LapLength / 2, 0);
        Vector3 place = piece.Spline.GetPositionOnSplineWithDistance(0).m_position;
        float left = world.GetDistanceToFinishLine(piece.ChunkID, place);
        for (int passed = 0; laps < 3; piece = piece.NextPiece!, passed++)
        {
            Assert.True(passed < 1000, "the way never passes the finish line");
            walked.Add(piece);
            for (float along = 0; along < piece.Spline.TotalLength; along++)
            {
                Vector3 next = piece.Spline.GetPositionOnSplineWithDistance(along).m_position;
                float nextLeft = world.GetDistanceToFinishLine(piece.ChunkID, next);
                string where = $"piece {piece.Identifier} at {along} m";
                Assert.True(Vector3.Distance(place, next) < 1.5f, $"{where}: the lane is torn by {Vector3.Distance(place, next):F1} m");
                Assert.InRange(MathF.IEEERemainder(TrackPlayerProgress.Instance!.GetDistanceFromEnd(piece, next) - nextLeft, world.LapLength), -12, 12);
                bool finishes = nextLeft - left > half;
                Assert.True(finishes || (nextLeft < left + 0.5f && left - nextLeft < 4), $"{where}: the distance to the finish goes from {left:F1} to {nextLeft:F1} m");
                laps += finishes ? 1 : 0;
                (place, left) = (next, nextLeft);
            }
        }
    }
}
