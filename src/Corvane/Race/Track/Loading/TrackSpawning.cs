using System.Collections;
using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Track;

/// <summary>
/// Puts onto a loaded track what this race wants to have there, and brings the track into the race. The track only lists templates and
/// places; it is ready when everything stands.
/// </summary>
public sealed class TrackSpawning : ComponentManager
{
    private readonly List<TemplateInstance> m_templateInstances = [];
    private readonly List<PowerUp> m_allBoxInstances = [];
    private readonly List<SpeedGate> m_allSpeedGateInstances = [];
    private readonly List<ObstacleCollision> m_allGrimbotInstances = [];
    private readonly SystemRef<RaceManager> m_raceManagerRef = ProcessManager.GetSystemRef<RaceManager>();
    private readonly SystemRef<RaceWorldInformation> m_raceWorldRef = ProcessManager.GetSystemRef<RaceWorldInformation>();

    /// <summary>The enemy's machines on this track.</summary>
    public IReadOnlyList<ObstacleCollision> AllGrimbotInstances => m_allGrimbotInstances;

    /// <summary>Why the track will never be ready, or null.</summary>
    public Exception? Failure { get; private set; }

    internal void Add(TemplateInstance instances) => m_templateInstances.Add(instances);

    protected override IEnumerator StartSteps()
    {
        yield return m_raceManagerRef.WaitOnSystem();
        yield return m_raceWorldRef.WaitOnSystem();
        try
        {
            Furnish(m_raceManagerRef.Get()!, GetComponent<TrackNew>()!);
        }
        catch (Exception failure)
        {
            Failure = failure;
            throw;
        }
        yield return base.StartSteps();
    }

    private void Furnish(RaceManager race, TrackNew track)
    {
        foreach (TemplateInstance instances in m_templateInstances)
        {
            if (instances.IsWanted(race.RaceType, race.RaceMode, race.GameplayModifiers))
            {
                Spawn(instances, track);
            }
        }
        m_raceWorldRef.Get()!.InitialiseChunks(track.Pieces);
        Configure(race, track);
    }

    private void Spawn(TemplateInstance instances, TrackNew track)
    {
        SceneObject template = Engine.Resources.Load<SceneObject>(instances.Template) ?? throw new InvalidDataException($"There is no track object '{instances.Template}'");
        foreach (TemplateSpawnData place in instances.SpawnData)
        {
            SceneObject made = Instantiate(template, place.Position, place.Rotation, Transform);
            if (made.GetComponent<PowerUp>() is { } box)
            {
                m_allBoxInstances.Add(box);
            }
            if (made.GetComponent<SpeedGate>() is { } gate)
            {
                m_allSpeedGateInstances.Add(gate);
            }
            if (made.GetComponent<ObstacleCollision>() is { } obstacle)
            {
                made.GetComponent<RoadCrosser>()?.Cross(place.Position, place.CrossesTo, place.CrossingSeconds);
                AddObstacle(obstacle, track);
            }
        }
    }

    /// <summary>Writes an obstacle into the piece on which it stands; the race's map finds it there.</summary>
    private void AddObstacle(ObstacleCollision obstacle, TrackNew track)
    {
        TrackObjectLocation location = RaceWorldInformation.GetObjectLocation(obstacle);
        track.GetTrackPieceFromID(location.TrackPieceID)!.AddObstacle(
            new RuntimeTrackPiece.TrackObstacle(obstacle.SceneObject, location.SplineDistance, location.Position, RuntimeTrackPiece.TrackObstacleFlags.None));
        if (obstacle.IsGrimbot)
        {
            m_allGrimbotInstances.Add(obstacle);
        }
    }

    /// <summary>In a time trial the road is bare. Of the speed gates one group works.</summary>
    private void Configure(RaceManager race, TrackNew track)
    {
        if (race.RaceMode == RaceMode.TimeTrial1P)
        {
            m_allBoxInstances.ForEach(box => box.SceneObject.SetActive(false));
            track.RingManager.Enabled = false;
        }
        if (race.IsGameplayModifierActive(GameplayModifier.Collectables))
        {
            SceneObject.AddComponent<TrackCollectablesSpawner>().Trigger(track);
        }
        foreach (SpeedGate gate in m_allSpeedGateInstances)
        {
            if (gate.GroupNumber == m_allSpeedGateInstances[0].GroupNumber)
            {
                gate.Activate();
            }
        }
    }

    /// <summary>Places for copies of one template, and the races that have them. An empty list admits every race.</summary>
    internal sealed record TemplateInstance(string Template, IReadOnlyList<TemplateSpawnData> SpawnData)
    {
        public IReadOnlyList<RaceType> ExclusiveToRaceTypes { get; init; } = [];
        public IReadOnlyList<RaceMode> ExclusiveToRaceModes { get; init; } = [];
        public IReadOnlyList<GameplayModifier> ExclusiveToGameplayModifiers { get; init; } = [];

        public bool IsWanted(RaceType type, RaceMode mode, IEnumerable<GameplayModifier> modifiers) =>
            (ExclusiveToRaceTypes.Count == 0 || ExclusiveToRaceTypes.Contains(type))
            && (ExclusiveToRaceModes.Count == 0 || ExclusiveToRaceModes.Contains(mode))
            && (ExclusiveToGameplayModifiers.Count == 0 || ExclusiveToGameplayModifiers.Intersect(modifiers).Any());
    }

    /// <summary>One place, and for what crosses the road the other end of its way.</summary>
    internal readonly record struct TemplateSpawnData(Vector3 Position, Quaternion Rotation, Vector3 CrossesTo = default, float CrossingSeconds = 0);
}
