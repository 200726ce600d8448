using Corvane.Data;
using Corvane.Race.Simulation;
using Corvane.Race.Track;

namespace Corvane.Tests;

public class CourseTests
{
    public static TheoryData<string> Scenes => [.. Directory.GetFiles(Path.Combine(Paths.Shipped, "tracks"), "*.xml").Select(file => new Race.Track.Courses.Course(file).Scene)];

    [Theory]
    [MemberData(nameof(Scenes))]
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
                bool finishes = nextLeft - left > half;
                Assert.True(finishes || (nextLeft < left + 0.5f && left - nextLeft < 4), $"{where}: the distance to the finish goes from {left:F1} to {nextLeft:F1} m");
                laps += finishes ? 1 : 0;
                (place, left) = (next, nextLeft);
            }
        }
    }
}
