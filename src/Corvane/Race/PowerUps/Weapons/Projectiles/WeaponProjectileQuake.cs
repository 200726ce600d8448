using Corvane.Race.Net;
using Corvane.Race.Track;
using Tarvo.Enums;
using static Corvane.Race.Track.TrackConstants;

namespace Corvane.Race.PowerUps;

/// <summary>
/// Flies in an arc and throws the road up where it comes down. Which obstacles rise is drawn from a number that all devices share, so
/// that all see the same ones.
/// </summary>
public sealed class WeaponProjectileQuake : WeaponProjectileBehaviour
{
    private const int QuarterTurns = 4;
    private const int MostSeeds = 10000;

    private static QuakePatterns? s_patterns;

    private readonly SceneObject? m_obstacleTemplate;
    private readonly string m_jsonObstacleSpawnPatternsFile = "weapons/quake_patterns.json";
    private readonly AnimationCurve m_lateralLerpCurve = AnimationCurve.EaseInOut(0, 0, 1, 1);
    private readonly AnimationCurve m_heightLerpCurve = new(new(0, 0), new(0.5f, 1), new(1, 0));
    private readonly AnimationCurve? m_friendlyObstacleGhostAlpha;

    private float m_ownerFireVelocity;
    private float m_arcHeight;
    private float m_arcLateralDistance;
    private int m_obstacleTrackPieceID;
    private float m_obstacleSplineDistance;
    private int m_obstacleRandomIndex;
    private int m_obstacleNetworkID;

    public override string? LayerName => null;

    private static QuakePatterns Patterns(string file) => s_patterns ??= QuakePatterns.Load(file);

    public override float GetVelocity() =>
        (m_ownerFireVelocity == 0 ? Owner.CurrentSpeed : m_ownerFireVelocity) + (Owner.Params.PowerupProjectileQuakeAdditionalVelocity * VelocityModifier);

    /// <summary>The place, the shared number and the first number of the obstacles, as the race server tells them all devices.</summary>
    public void SetObstaclePatternData(int trackPieceID, float splineDistance, int randomIndex, int spawnNetworkID) =>
        (m_obstacleTrackPieceID, m_obstacleSplineDistance, m_obstacleRandomIndex, m_obstacleNetworkID) = (trackPieceID, splineDistance, randomIndex, spawnNetworkID);

    protected override float ReleaseVelocity => m_ownerFireVelocity;

    protected override void Enter_Dropping()
    {
        m_ownerFireVelocity = 0;
        base.Enter_Dropping();
    }

    protected override void OnDrop()
    {
        base.OnDrop();
        SetObstaclePatternData(-1, -1, -1, 0);
    }

    protected override void Enter_Tracking()
    {
        m_ownerFireVelocity = Owner.CurrentSpeed;
        base.Enter_Tracking();
        m_arcHeight = Owner.Params.PowerupProjectileQuakeArcHeight;
        RuntimeTrackPiece piece = GetCurrentPiece()!;
        RuntimeTrackPiece leftmost = ZKR_SplineUtilities.GetLane(piece, Direction.Left, int.MaxValue)!;
        RuntimeTrackPiece middle = ZKR_SplineUtilities.GetLane(leftmost, Direction.Right, (ZKR_SplineUtilities.GetLaneCount(piece) / 2) + 1)!;
        (Vector3 centre, Quaternion road) = (default, Quaternion.Identity);
        middle.Spline.GetPositionOnSplineWithDistance(TrackLocation!.SplineDistance).GetTransform(ref centre, ref road);
        m_arcLateralDistance = Vector3.Dot(centre - Owner.CurrentPosition, Vector3.Transform(Vector3.UnitX, road)) + LaneSeperationHalved;
        if (Owner.IsLocal)
        {
            float distance = GetVelocity() * DurationMS / 1000;
            SplinePosition landing = ZKR_SplineUtilities.AdvanceDistanceAlongSpline(ref piece, TrackLocation.SplineDistance, distance);
            (m_obstacleTrackPieceID, m_obstacleSplineDistance) = (piece.Identifier, landing.m_splineDistance);
            m_obstacleRandomIndex = Rng.Shared.Range(0, MostSeeds);
            WeaponManager.SendPowerupPatternData(NetworkID, Owner, m_obstacleTrackPieceID, m_obstacleSplineDistance, m_obstacleRandomIndex, Patterns(m_jsonObstacleSpawnPatternsFile).MostObstacles);
        }
    }

    protected override void Update_Tracking(float dt)
    {
        base.Update_Tracking(dt);
        if (TrackLocation is { } location)
        {
            float t = Maths.Clamp01((RaceTimeMs - TriggerTimeMs) / (float)Math.Max(DisperseTimeMs - TriggerTimeMs, 1));
            Vector3 aside = Vector3.Transform(Vector3.UnitX, location.Rotation) * (m_lateralLerpCurve.Evaluate(Math.Min(t, 0.5f) * 2) * m_arcLateralDistance);
            Vector3 above = Vector3.Transform(Vector3.UnitY, location.Rotation) * (m_heightLerpCurve.Evaluate(t) * m_arcHeight);
            Transform.SetPositionAndRotation(location.Position + aside + above, location.Rotation);
        }
    }

    protected override void Exit_Tracking()
    {
        if (TrackLocation is not null)
        {
            RuntimeTrackPiece? start = RaceScene.Track.GetTrackPieceFromID(m_obstacleTrackPieceID);
            float distance = start is null || m_obstacleSplineDistance < 0 ? TrackLocation.SplineDistance : m_obstacleSplineDistance;
            RaiseObstacles(start ?? GetCurrentPiece()!, distance);
        }
        base.Exit_Tracking();
    }

    protected override void OnSync(RuntimeTrackPiece piece, float splineDistance, float ribbonOffset, Quaternion rotation, float velocity, long triggerTime)
    {
        m_ownerFireVelocity = velocity;
        base.OnSync(piece, splineDistance, ribbonOffset, rotation, velocity, triggerTime);
    }

    private void RaiseObstacles(RuntimeTrackPiece piece, float distance)
    {
        QuakePatterns all = Patterns(m_jsonObstacleSpawnPatternsFile);
        Rng random = m_obstacleRandomIndex < 0 ? Rng.Shared : new Rng(m_obstacleRandomIndex);
        List<QuakePattern> fitting = all.For(ZKR_SplineUtilities.GetLaneCount(piece));
        QuakePattern pattern = fitting[random.Range(0, fitting.Count)];
        SplinePosition place = piece.Spline.GetPositionOnSplineWithDistance(distance);
        for (int i = 0; i < all.MostLanes && ChangeLane(ref piece, ref place, Direction.Left); i++)
        {
        }
        var places = new List<TrackObjectLocation>();
        foreach (int[] row in pattern.ObstacleList)
        {
            while (piece.Spline.GetKnotType(place.m_knotIndex) == KnotTrackType.Jump)
            {
                if (piece.NextPiece is not { } next)
                {
                    return;
                }
                piece = next;
                place = piece.Spline.GetPositionOnSplineWithDistance(0);
            }
            AddRow(places, row, piece, place);
            place = ZKR_SplineUtilities.AdvanceDistanceAlongSpline(ref piece, place.m_splineDistance, pattern.RowSpacing);
            if (!place.m_valid)
            {
                return;
            }
        }
        Thin(places, pattern.ObstacleList[0].Length, random);
        Spawn(places, random);
    }

    private static void AddRow(List<TrackObjectLocation> places, int[] row, RuntimeTrackPiece piece, SplinePosition place)
    {
        foreach (int slot in row)
        {
            if (slot >= 1)
            {
                (Vector3 position, Quaternion rotation) = (default, Quaternion.Identity);
                place.GetTransform(ref position, ref rotation);
                places.Add(new TrackObjectLocation(piece.ChunkID, piece.Identifier, place.m_splineDistance, 0, position, rotation));
            }
            if (!ChangeLane(ref piece, ref place, Direction.Right))
            {
                return;
            }
        }
    }

    /// <summary>Goes to the same place on the lane beside; false on the outermost one.</summary>
    private static bool ChangeLane(ref RuntimeTrackPiece piece, ref SplinePosition place, Direction direction)
    {
        if (piece.GetLaneChangePiece(direction, place.m_splineDistance) is not { } beside)
        {
            return false;
        }
        piece = beside;
        place = beside.Spline.FindNearestPointOnSpline(place.m_position, null, out _, place.m_knotIndex);
        return true;
    }

    /// <summary>The higher the power-up's level, the more obstacles stay.</summary>
    private void Thin(List<TrackObjectLocation> places, int lanes, Rng random)
    {
        float divisor = Owner.Params.PowerupProjectileQuakeBaseLevelModifer - LevelModifier;
        int allowed = divisor <= 0 ? places.Count : (int)MathF.Ceiling(lanes * lanes / divisor);
        while (places.Count > allowed)
        {
            places.RemoveAt(random.Range(0, places.Count));
        }
    }

    private void Spawn(List<TrackObjectLocation> places, Rng random)
    {
        if (m_obstacleTemplate.OrNull()?.GetComponent<ObstacleCollision>() is not { } template)
        {
            return;
        }
        long lifetime = Owner.Params.PowerupProjectileQuakeObstacleLifetimeInMS;
        for (int i = 0; i < places.Count; i++)
        {
            float angle = random.Range(0, QuarterTurns) * 90;
            ObstacleCollision? raised = RaceScene.Weapons.AddObstacle(this, template, places[i], lifetime, angle,
                Owner.IsFriendly && !AllowFriendlyFire, ShouldBeGhosted ? m_friendlyObstacleGhostAlpha : null);
            if (m_obstacleNetworkID != 0)
            {
                raised.OrNull()?.GetComponent<NetworkIdentity>()?.InitialiseIdentity(m_obstacleNetworkID + i);
            }
        }
    }
}
