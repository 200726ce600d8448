using System.Collections;
using Corvane.Race.Net;
using Corvane.Race.Track;
using Quillon.Collections;
using Tarvo.Enums;

namespace Corvane.Race.Simulation;

/// <summary>The race's coarse map: which chunk of the track leads where, how far each racer still has to go, and what stands where.</summary>
[ExecutionOrder(FrameOrder.FinishLine)]
public sealed partial class RaceWorldInformation : ComponentSingleton<RaceWorldInformation>
{
    /// <summary>Late news of a racer that another game drives put it back by this share of a lap at most.</summary>
    private const float LongestSetback = 1 / 4f;

    private readonly Dictionary<int, TrackWorldChunk> m_chunks = [];
    private readonly List<TrackObjectLocation> m_projectiles = [];
    private readonly Dictionary<int, TrackObjectLocation> m_characterLocations = [];
    private readonly Dictionary<int, float> m_characterLapDistanceRemaining = [];

    /// <summary>Who was put back over the finish line, and crosses it once more for the same lap.</summary>
    private readonly HashSet<int> m_putBack = [];

    /// <summary>Who has crossed the finish line in this frame, which share of it had passed by then, and the metres to the line in the new lap.</summary>
    private readonly List<(Character Racer, float Share, float Remaining)> m_crossings = [];

    /// <summary>Metres of one lap.</summary>
    public float LapLength { get; private set; }

    /// <summary>Metres of the whole race.</summary>
    public float TotalTrackLength { get; private set; }

    public RuntimeFinishLine? FinishLine { get; private set; }

    /// <summary>Everything that flies; it is in no chunk, since it soon leaves any.</summary>
    public IReadOnlyList<TrackObjectLocation> Projectiles => m_projectiles;

    public bool ChunksInitialised { get; private set; }

    /// <summary>Groups the track's pieces into chunks.</summary>
    public void InitialiseChunks(IEnumerable<RuntimeTrackPiece> pieces)
    {
        m_chunks.Clear();
        foreach (RuntimeTrackPiece piece in pieces)
        {
            m_chunks.TryGetOrNew(piece.ChunkID, () => new TrackWorldChunk(piece.ChunkID)).Add(piece);
            RegisterObstacles(piece);
        }
        ChunksInitialised = true;
        QXEventDispatch.GenerateEvent(EventNames.OnRaceChunksLoaded);
    }

    /// <summary>Records where a racer is. When it has crossed the finish line, its lap is counted as soon as all have moved.</summary>
    public void UpdateCharacter(int sessionIndex)
    {
        if (RaceScene.Racers.GetCharacterFromSessionIndex(sessionIndex) is not { } character)
        {
            return;
        }
        if (m_characterLocations.TryGetValue(sessionIndex, out TrackObjectLocation? location))
        {
            location.Set(character);
        }
        else
        {
            m_characterLocations.Add(sessionIndex, location = new TrackObjectLocation(character));
        }
        if (LapLength == 0 || !m_chunks.TryGetValue(location.TrackChunkID, out TrackWorldChunk? chunk))
        {
            return;
        }
        float remaining = GetDistanceToFinishLine(chunk, location.Position), before = m_characterLapDistanceRemaining.GetValueOrDefault(sessionIndex, remaining);
        if (remaining - before > LapLength / 2 && !m_putBack.Remove(sessionIndex))
        {
            m_crossings.Add((character, before > 0 ? before / (before + LapLength - remaining) : 0, remaining));
            return;
        }
        m_characterLapDistanceRemaining[sessionIndex] = remaining;
        if (before > LapLength * (1 - LongestSetback) && remaining < LapLength * LongestSetback)
        {
            m_putBack.Add(sessionIndex);
        }
    }

    public TrackObjectLocation? GetLocationForCharacterIndex(int sessionIndex) => m_characterLocations.GetValueOrDefault(sessionIndex);

    /// <summary>Metres to the end of the race; below zero for a racer that went on after it.</summary>
    public float GetCharacterDistanceFromEnd(int sessionIndex)
    {
        if (!m_characterLapDistanceRemaining.TryGetValue(sessionIndex, out float lapDistance))
        {
            return TotalTrackLength;
        }
        RaceManager race = RaceScene.Rules;
        int completed = race.LapsCompleted(sessionIndex, uncapped: true) - (m_putBack.Contains(sessionIndex) ? 1 : 0);
        return completed == race.NumberOfLaps ? 0 : lapDistance + (LapLength * (race.NumberOfLaps - completed - 1));
    }

    public float GetCharacterCurrentDistance(int sessionIndex) => TotalTrackLength - GetCharacterDistanceFromEnd(sessionIndex);

    /// <summary>Metres to the finish line in the current lap.</summary>
    public float GetCharacterDistanceFromFinishLine(int sessionIndex) => m_characterLapDistanceRemaining.GetValueOrDefault(sessionIndex, LapLength);

    /// <summary>Metres from a place in a chunk to the finish line.</summary>
    public float GetDistanceToFinishLine(int chunkID, Vector3 position) => GetDistanceToFinishLine(m_chunks[chunkID], position);

    /// <summary>Appends a chunk and those around it.</summary>
    public void GetNeighbouringChunks(int chunkID, List<int> chunkIDs, int forwards, int backwards)
    {
        chunkIDs.Add(chunkID);
        if (forwards > 0)
        {
            foreach (int next in m_chunks[chunkID].Next)
            {
                GetNeighbouringChunks(next, chunkIDs, forwards - 1, 0);
            }
        }
        if (backwards > 0)
        {
            foreach (int previous in m_chunks[chunkID].Previous)
            {
                GetNeighbouringChunks(previous, chunkIDs, 0, backwards - 1);
            }
        }
    }

    /// <summary>Registers a component of the track where it stands.</summary>
    public TrackObjectLocation AddTrackObject(TrackObjectTypes type, Component trackObject)
    {
        TrackObjectLocation location = GetObjectLocation(trackObject);
        AddTrackObject(type, location);
        return location;
    }

    /// <summary>Where on the track a component of the scene stands.</summary>
    public static TrackObjectLocation GetObjectLocation(Component trackObject)
    {
        RuntimeTrackPiece? piece = null;
        (Vector3 position, Quaternion rotation) = (trackObject.Transform.Position, trackObject.Transform.Rotation);
        SplinePosition place = ZKR_SplineUtilities.GetClosestSplinePositionFromAllSplines(position, ref piece, null);
        return new TrackObjectLocation(piece!.ChunkID, piece.Identifier, place.m_splineDistance, 0, position, rotation, trackObject);
    }

    /// <summary>Registers an obstacle and switches its collider on.</summary>
    public ObstacleCollision? AddTrackObstacle(RuntimeTrackPiece.TrackObstacle obstacle, TrackObjectLocation location)
    {
        AddTrackObject(TrackObjectTypes.TrackObstacle, location);
        ObstacleCollision? collision = obstacle.SceneObject.OrNull()?.GetComponent<ObstacleCollision>();
        collision.OrNull()?.AddLocation(location);
        collision.OrNull()?.SetColliderActive(true);
        return collision;
    }

    public void AddTrackObject(TrackObjectTypes type, TrackObjectLocation location)
    {
        if (type == TrackObjectTypes.WeaponProjectile)
        {
            m_projectiles.Add(location);
            return;
        }
        if (!m_chunks.TryGetValue(location.TrackChunkID, out TrackWorldChunk? chunk))
        {
            m_chunks[location.TrackChunkID] = chunk = new TrackWorldChunk(location.TrackChunkID);
        }
        chunk.Objects.TryGetOrNew(type).Add(location);
    }

    public void RemoveTrackObject(TrackObjectTypes type, TrackObjectLocation? location)
    {
        if (type == TrackObjectTypes.WeaponProjectile)
        {
            m_projectiles.Remove(location!);
        }
        else if (location is not null && m_chunks.TryGetValue(location.TrackChunkID, out TrackWorldChunk? chunk) && chunk.Objects.TryGetValue(type, out List<TrackObjectLocation>? ofType))
        {
            ofType.Remove(location);
        }
    }

    public List<TrackObjectLocation>? GetObjectsInChunk(TrackObjectTypes type, int chunkID) => m_chunks[chunkID].Objects.GetValueOrDefault(type);

    /// <summary>Everything that stands on the track.</summary>
    public ILookup<TrackObjectTypes, TrackObjectLocation> GetAllObjects() =>
        m_chunks.Values.SelectMany(chunk => chunk.Objects).SelectMany(one => one.Value.Select(location => (Type: one.Key, Location: location))).ToLookup(one => one.Type, one => one.Location);

    /// <summary>Whether anything at all stands in a chunk.</summary>
    public bool HasTrackObjects(int chunkID) => m_chunks.TryGetValue(chunkID, out TrackWorldChunk? chunk) && chunk.HasObjects;

    /// <summary>Whether a projectile flies over a chunk.</summary>
    public bool HasProjectiles(int chunkID)
    {
        foreach (TrackObjectLocation projectile in m_projectiles)
        {
            if (projectile.TrackChunkID == chunkID)
            {
                return true;
            }
        }
        return false;
    }

    protected override void Awake()
    {
        base.Awake();
        RuntimeFinishLine.OnFinishLineLoaded += SetFinishLine;
    }

    /// <summary>Counts laps in the order in which the racers crossed the line, whatever their numbers are.</summary>
    protected override void LateUpdate()
    {
        m_crossings.Sort(static (a, b) => a.Share.CompareTo(b.Share));
        while (m_crossings.Count > 0)
        {
            (Character racer, float share, float remaining) = m_crossings[0];
            m_crossings.RemoveAt(0);                    // whatever goes wrong with a lap, nobody runs it twice
            m_characterLapDistanceRemaining[racer.CharacterSessionIndex] = remaining;
            RaceScene.Rules.CompleteLap(racer, FinishLine!, RaceScene.Session.GetTimeWithinFrame(share));
        }
    }

    protected override void OnDestroy()
    {
        RuntimeFinishLine.OnFinishLineLoaded -= SetFinishLine;
        base.OnDestroy();
    }

    private void SetFinishLine(RuntimeFinishLine finishLine)
    {
        FinishLine = finishLine;
        StartRoutine(WaitForChunks());
    }

    private void RegisterObstacles(RuntimeTrackPiece piece)
    {
        foreach (RuntimeTrackPiece.TrackObstacle obstacle in piece.TrackObstacles)
        {
            if (obstacle.SceneObject.OrNull() is { } thing)
            {
                AddTrackObstacle(obstacle, new TrackObjectLocation(piece.ChunkID, piece.Identifier, obstacle.SplineDistance, 0, thing.Transform.Position, thing.Transform.Rotation));
            }
        }
    }

    private IEnumerator WaitForChunks()
    {
        while (!ChunksInitialised)
        {
            yield return null;
        }
        CalculateTrackLength();
    }

    private void CalculateTrackLength()
    {
        TrackWorldChunk first = m_chunks[0];
        (float ratio, float best) = (0, float.MaxValue);
        foreach (RuntimeTrackPiece piece in first.Pieces)
        {
            SplinePosition place = piece.Spline.FindNearestPointOnSpline(FinishLine!.Transform.Position, null, out float distance, -1);
            if (distance < best)
            {
                (ratio, best) = (place.m_splineRatio, distance);
            }
        }
        first.DistanceFromEnd = ratio * first.Length;
        PropagateDistances(first);
        LapLength = first.Length;
        for (TrackWorldChunk chunk = ShorterWay(first); chunk != first; chunk = ShorterWay(chunk))
        {
            LapLength += chunk.Length;
        }
        LevelForks();
        TotalTrackLength = LapLength * RaceScene.Rules.NumberOfLaps;
        TrackPlayerProgress.Instance!.SetUp(m_chunks.Values, LapLength);
    }

    /// <summary>Gives every chunk its distance to the finish line along the shortest way.</summary>
    private void PropagateDistances(TrackWorldChunk first)
    {
        var open = new Queue<TrackWorldChunk>([first]);
        while (open.TryDequeue(out TrackWorldChunk? next))
        {
            foreach (int id in next.Previous)
            {
                TrackWorldChunk chunk = m_chunks[id];
                float distance = next.DistanceFromEnd + chunk.Length;
                if (chunk != first && distance < chunk.DistanceFromEnd)
                {
                    chunk.DistanceFromEnd = distance;
                    open.Enqueue(chunk);
                }
            }
        }
    }

    /// <summary>
    /// Lets the distance shrink more slowly on the longer way through a fork, so that all ways begin with the same one.
    /// Otherwise racers would lose places where the ways part.
    /// </summary>
    private void LevelForks()
    {
        foreach (TrackWorldChunk fork in m_chunks.Values.Where(chunk => chunk.Next.Count > 1))
        {
            float shortest = ShorterWay(fork).DistanceFromEnd;
            foreach (TrackWorldChunk first in fork.Next.Select(id => m_chunks[id]).Where(next => next.DistanceFromEnd > shortest))
            {
                List<TrackWorldChunk> way = [first];
                while (m_chunks[way[^1].Next[0]] is { Previous.Count: 1 } next)
                {
                    way.Add(next);
                }
                float end = m_chunks[way[^1].Next[0]].DistanceFromEnd, pace = (shortest - end) / (first.DistanceFromEnd - end);
                way.ForEach(chunk => (chunk.DistanceFromEnd, chunk.Pace) = (end + ((chunk.DistanceFromEnd - end) * pace), pace));
            }
        }
    }

    private TrackWorldChunk ShorterWay(TrackWorldChunk chunk) => chunk.Next.Select(id => m_chunks[id]).MinBy(next => next.ID == 0 ? 0 : next.DistanceFromEnd)!;

    private float GetDistanceToFinishLine(TrackWorldChunk chunk, Vector3 position)
    {
        float along = chunk.ShortestPiece.Spline.FindNearestPointOnSpline(position).m_splineDistance;
        bool isPastTheLine = along > chunk.DistanceFromEnd && chunk.DistanceFromEnd < chunk.Length;
        return isPastTheLine ? LapLength - (along - chunk.DistanceFromEnd) : chunk.DistanceFromEnd - (along * chunk.Pace);
    }
}
