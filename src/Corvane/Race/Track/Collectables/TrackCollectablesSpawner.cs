using System.Collections;
using Corvane.Data.Racing;
using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Track;

/// <summary>
/// Spreads a set of things to collect over the lap, one in each stretch, where nothing else stands. One race has them at the same places on
/// every device.
/// </summary>
public sealed class TrackCollectablesSpawner : Component
{
    private const int PiecesToSearchForKnots = 3;

    private readonly List<Vector3> m_obstaclePositions = [];
    private readonly List<Vector3> m_pickUpPositions = [];
    private readonly List<CollectableSpawnAvoidance> m_avoidances = [];
    private GameplayModifierDefinition m_definition = null!;

    public void Trigger(TrackNew track)
    {
        if (GameplayModifierDefinition.Get(GameplayModifier.Collectables) is { } definition && CollectablesCommunityChallengeConfiguration.Active is { } set)
        {
            m_definition = definition;
            StartRoutine(Spawn(track, set));
        }
        else
        {
            QXOutput.LogError("Could not find a config for the Collectables Community Challenge.");
        }
    }

    /// <summary>Places one thing in each frame.</summary>
    private IEnumerator Spawn(TrackNew track, CollectablesCommunityChallengeConfiguration set)
    {
        RaceWorldInformation world = RaceScene.Road;
        while (world.FinishLine == null)
        {
            yield return null;
        }
        AvoidObjects(track, world);
        SceneObject template = Engine.Resources.Load<SceneObject>(m_definition.Template) ?? throw new InvalidDataException($"There is no template '{m_definition.Template}'");
        var random = new Random(QXCRC32.GenerateInt(RaceScene.Session.RaceId));
        float segment = world.LapLength / set.ContentCount, buffer = segment * m_definition.SegmentEndsBuffer;
        for (int i = 0; i < set.ContentCount; i++)
        {
            float distance = (segment * i) + buffer + (random.NextSingle() * (segment - (2 * buffer)));
            SplinePosition place = FindPlace(track.Pieces[0], distance, random);
            if (place.m_valid)
            {
                (Vector3 position, Quaternion rotation) = (Vector3.Zero, Quaternion.Identity);
                place.GetTransform(ref position, ref rotation);
                Instantiate(template, position, rotation, Transform).GetComponent<CollectablePickUp>()!.SetUp(i, set);
            }
            yield return null;
        }
    }

    private void AvoidObjects(TrackNew track, RaceWorldInformation world)
    {
        ILookup<TrackObjectTypes, TrackObjectLocation> all = world.GetAllObjects();
        m_obstaclePositions.AddRange(all[TrackObjectTypes.TrackObstacle].Select(thing => thing.Position));
        m_pickUpPositions.AddRange(all[TrackObjectTypes.PowerUp].Select(thing => thing.Position));
        m_avoidances.AddRange(all[TrackObjectTypes.CollectableAvoidance].Select(thing => thing.TrackObject).OfType<CollectableSpawnAvoidance>());
        m_pickUpPositions.AddRange(track.RingManager.StreakList.SelectMany(streak => streak.RingPoints).Select(ring => ring.OriginalPosition));
    }

    /// <summary>A place on a lane near the road's middle, so far from the lap's start or a little further.</summary>
    private SplinePosition FindPlace(RuntimeTrackPiece start, float distance, Random random)
    {
        int lanes = ZKR_SplineUtilities.GetLaneCount(start), lane = Math.Clamp((int)(Spread(random) * lanes), 0, lanes - 1);
        RuntimeTrackPiece first = ZKR_SplineUtilities.GetLane(ZKR_SplineUtilities.GetLane(start, TrackConstants.Direction.Left, lanes), TrackConstants.Direction.Right, lane + 1)!;
        SplinePosition place = default;
        for (int i = 0; i == 0 || i <= m_definition.IterationLimit + 1; i++)
        {
            RuntimeTrackPiece piece = first;
            place = ZKR_SplineUtilities.AdvanceDistanceAlongSpline(ref piece, 0, distance + (i * m_definition.IterationLength));
            if (place.m_valid && IsFree(piece, place))
            {
                break;
            }
        }
        return place;
    }

    /// <summary>From 0 to 1, mostly near the middle.</summary>
    private float Spread(Random random)
    {
        while (true)
        {
            double normal = Math.Sqrt(-2 * Math.Log(1 - random.NextDouble())) * Math.Cos(Math.Tau * random.NextDouble()), value = 0.5 + (normal * m_definition.LaneSpawnStandardDeviation);
            if (value is >= 0 and <= 1)
            {
                return (float)value;
            }
        }
    }

    private bool IsFree(RuntimeTrackPiece piece, SplinePosition place)
    {
        return piece.Spline.GetKnotType(place.m_knotIndex) is not (KnotTrackType.Jump or KnotTrackType.None)
            && !IsNear(RaceScene.Road.FinishLine!.Transform.Position, m_definition.FinishLineBuffer)
            && !HasKnot(KnotTrackType.Jump, TrackConstants.Direction.Forward, m_definition.JumpKnotBuffer)
            && !HasKnot(KnotTrackType.Jump, TrackConstants.Direction.Back, m_definition.JumpKnotBuffer)
            && !HasKnot(KnotTrackType.None, TrackConstants.Direction.Back, m_definition.DropKnotBuffer)
            && !m_obstaclePositions.Exists(position => IsNear(position, m_definition.ObstacleBuffer))
            && !m_pickUpPositions.Exists(position => IsNear(position, m_definition.PickUpBuffer))
            && !m_avoidances.Exists(place => IsNear(place.Transform.Position, place.Radius));

        bool IsNear(Vector3 other, float distance) => Vector3.DistanceSquared(place.m_position, other) <= distance * distance;

        bool HasKnot(KnotTrackType type, TrackConstants.Direction direction, float distance) =>
            ZKR_SplineUtilities.CheckKnotOfTypeInDistance(piece, place, type, direction, PiecesToSearchForKnots, distance);
    }
}
