using Corvane.Data;
using Corvane.Race.Net;
using Corvane.Race.Track;
using Tarvo.Enums;
using static Corvane.Race.Track.TrackConstants;

namespace Corvane.Race.Simulation;

/// <summary>
/// Moves one racer along the track: forward by its speed, around by its steering, held on the road's ribbon.
/// The handling parameters decide speed and steering; this class finds edges, drops and jumps.
/// </summary>
public sealed class MainTrackMovementController : MovementControllerBase
{
    /// <summary>A falling racer is moved on in steps as short as this, or it would pass through the road below in one frame.</summary>
    private const float SweepStep = 0.2f;
    private const float DropHeight = 0.5f;

    private readonly Collider[] m_collisionColliderCache = new Collider[10];
    private RuntimeTrackPiece? m_currentTrackPiece;
    private SplinePosition m_splinePosition;
    private float m_ribbonOffset;
    private Direction m_directionFromSpline = Direction.Forward;
    private KnotTrackType m_previousTrackType = KnotTrackType.None;
    private float m_characterSpeedOnLastDrop;
    private bool m_characterSpeedOverridenByFall;
    private int m_collisionLayerMask;
    private Vector3 m_gravityComponent;
    private Vector3 m_fallVelocity;
    private float m_deathFallTime;

    private enum FloorCheckResult { AboveTrack, OnTrack, BelowTrack, FallingIntoGap }

    /// <summary>A place on the track: on which piece, where along it, and how far beside the lane's middle.</summary>
    public readonly record struct PieceSpline(RuntimeTrackPiece Piece, SplinePosition Spline, float RibbonOffset)
    {
        public static PieceSpline At(RuntimeTrackPiece piece, float splineDistance, float ribbonOffset) =>
            new(piece, piece.Spline.GetPositionOnSplineWithDistance(splineDistance), ribbonOffset);
    }

    /// <summary>The track's rotation where the racer is.</summary>
    public Quaternion SplineRotation { get; private set; } = Quaternion.Identity;

    public RuntimeTrackPiece? CurrentTrackPiece => m_currentTrackPiece;

    /// <summary>Metres to the right of the lane's middle.</summary>
    public float RibbonOffset => m_ribbonOffset;

    public float SplineDistance => m_splinePosition.m_splineDistance;

    public PieceSpline Place => new(m_currentTrackPiece!, m_splinePosition, m_ribbonOffset);

    /// <summary>What lies under the racer.</summary>
    public KnotTrackType TrackType => m_currentTrackPiece?.Spline.GetKnotType(m_splinePosition.m_knotIndex) ?? KnotTrackType.Track;

    public TrackSurfaceTypes GetTrackSurfaceType() => m_currentTrackPiece?.GetTrackSurfaceType(SplineDistance) ?? 0;

    public override void Initialise(Character character)
    {
        base.Initialise(character);
        m_collisionLayerMask = Layers.Mask("Player");
    }

    /// <summary>Puts the racer on the track where it spawns; it then waits for the start.</summary>
    public void SnapToTrack(Vector3 position, Quaternion rotation)
    {
        m_currentTrackPiece = null;
        (Vector3 target, Quaternion turn) = (position, rotation);
        UpdateVehicleOnSpline(ref target, ref turn, out _, 0, 0, false);
        Request(State.RollingStart);
        Enabled = true;
        Update(0);
        Character.SetTransform(position, rotation);
    }

    /// <summary>The racer has lost the road for good; it comes back after a while.</summary>
    public void TriggerDeathFalling() => Request(State.DeathFalling);

    /// <summary>Moves the racer on by one step.</summary>
    public void Update(float dt)
    {
        Step(dt);
        m_previousTrackType = TrackType;
    }

    /// <summary>Puts a place onto the track without changing where the racer is.</summary>
    public void UpdateVehicleOnSpline(ref Vector3 position, ref Quaternion rotation, bool lookBack)
    {
        Vector3 up = Up(rotation);
        RuntimeTrackPiece? piece = m_currentTrackPiece;
        SplinePosition place = ZKR_SplineUtilities.GetClosestSplinePositionFromAdjacentSplines(position, ref piece, up, Direction.Forward, lookBack, m_splinePosition);
        if (!place.m_valid)
        {
            place = ZKR_SplineUtilities.GetClosestSplinePositionFromAllSplines(position, ref piece, up);
        }
        piece!.Spline.GetTransformFromTValue(out Vector3 point, out Quaternion road, place.m_knotIndex, place.m_t);
        Vector3 roadUp = Up(road);
        position += Maths.Project(point, roadUp) - Maths.Project(position, roadUp);
        float limit = LaneSeperationHalved;
        position = ZKR_SplineUtilities.GetPositionOnRibbon(position, place, Right(road), roadUp, ref limit);
        rotation = Maths.FromTo(up, roadUp) * rotation;
    }

    /// <summary>Follows the road from a place on, which need not be the racer's.</summary>
    public void SetPieceSpline(in PieceSpline place) => (m_currentTrackPiece, m_splinePosition, m_ribbonOffset) = (place.Piece, place.Spline, place.RibbonOffset);

    /// <summary>The road where the controller is, and the point beside the lane's middle.</summary>
    public void GetTransform(out Vector3 position, out Quaternion rotation)
    {
        (position, rotation) = (default, Quaternion.Identity);
        m_splinePosition.GetTransform(ref position, ref rotation);
        position += Right(rotation) * m_ribbonOffset;
    }

    /// <summary>Moves a place on as a racer would drive from there; false where it meets the road's edge.</summary>
    public bool DriveOn(ref Vector3 position, ref Quaternion rotation, float speed, float steeringAngle, float dt)
    {
        position += Forward(rotation) * speed * dt;
        UpdateVehicleOnSpline(ref position, ref rotation, out Direction? edge, steeringAngle * dt, InfluenceIn(dt), false);
        return edge is null;
    }

    private static Vector3 Forward(Quaternion rotation) => Vector3.Transform(Vector3.UnitZ, rotation);

    private static Vector3 Up(Quaternion rotation) => Vector3.Transform(Vector3.UnitY, rotation);

    private static Vector3 Right(Quaternion rotation) => Vector3.Transform(Vector3.UnitX, rotation);

    /// <summary>The road's influence is meant for a sixtieth of a second; other steps get their share of it.</summary>
    private float InfluenceIn(float dt) => 1 - MathF.Pow(1 - Math.Min(Character.Params.SplineInfluence, 1), dt * 60);

    private void Update_RollingStart()
    {
        Session session = RaceScene.Session;
        if (session is { StartTimeMilliseconds: >= 1 } && session.FixedServerTimeMilliseconds > session.StartTimeMilliseconds)
        {
            Request(State.Running);
        }
    }

    private void Update_Running(float dt)
    {
        float distance = Math.Max(0, dt * Character.CurrentSpeed);
        Quaternion rotation = Character.CurrentRotation;
        Vector3 target = Character.CurrentPosition + (Forward(rotation) * distance);
        if (Character.SoftCollisionEnabled && SweepForRacers(Character.CurrentPosition, rotation, distance, out Vector3 swept))
        {
            target = Vector3.Lerp(target, swept, Maths.Clamp01(dt * 20));
            Character.TouchCharacter();
        }
        Vector3 free = target;
        float across = UpdateVehicleOnSpline(ref target, ref rotation, out Direction? edge, dt * Character.Params.SteeringAngle, InfluenceIn(dt), false);
        if (edge is { } side)
        {
            Character.TakeTrackEdgeHit(across, side);
        }
        switch (CheckForFloor(target, rotation))
        {
            case FloorCheckResult.FallingIntoGap:
                TriggerDeathFalling();
                break;
            case FloorCheckResult.AboveTrack:
                BeginFall();
                (target, rotation) = (free, Character.PreviousRotation);
                m_fallVelocity = Forward(rotation) * Character.CurrentSpeed;
                break;
            default:
                FollowTrackType();
                break;
        }
        Character.SetTransform(target, rotation);
        Character.SetCarTurn(Character.GetNormalisedSteering(), dt);
    }

    private void Enter_Jumping() => Character.AnimationController.EnterJump();

    private void Exit_Jumping() => Character.AnimationController.ExitJump();

    private void Update_Jumping(float dt)
    {
        Quaternion rotation = Character.CurrentRotation;
        Vector3 target = Character.CurrentPosition + (Forward(rotation) * dt * Character.CurrentSpeed);
        UpdateVehicleOnSpline(ref target, ref rotation, out _, 0, InfluenceIn(dt), false);
        Character.SetTransform(target, rotation);
        if (TrackType != m_previousTrackType)
        {
            Character.TriggerLandFromJump();
            FollowTrackType();
        }
    }

    private void Enter_Falling()
    {
        m_gravityComponent = default;
        Character.Params.OnSpeedSet += OnCharacterSpeedSetWhileFalling;
        Character.AnimationController.EnterJump();
    }

    private void Exit_Falling()
    {
        Character.Params.OnSpeedSet -= OnCharacterSpeedSetWhileFalling;
        Character.AnimationController.ExitJump();
    }

    private void Update_Falling(float dt)
    {
        Vector3 free = Character.CurrentPosition + (m_fallVelocity * dt), target = free;
        Quaternion rotation = Character.CurrentRotation;
        float across = UpdateVehicleOnSpline(ref target, ref rotation, out _, dt * Character.GetSteeringAngle(), InfluenceIn(dt), false);
        if (CheckForFloor(target, rotation) != FloorCheckResult.AboveTrack)
        {
            Land();
            Character.SetTransform(target, rotation);
            return;
        }
        if (across > 0)
        {
            free = new Vector3(target.X, free.Y, target.Z);
            m_fallVelocity = (Forward(rotation) * Character.CurrentSpeed) + m_gravityComponent;
        }
        else
        {
            rotation = Character.CurrentRotation;
        }
        Vector3 pull = Physics.Gravity * dt * Character.Params.Mass;
        m_gravityComponent += pull;
        m_fallVelocity += pull;
        Character.SetTransform(free, rotation);
    }

    private void Enter_DeathFalling() => (m_deathFallTime, m_fallVelocity) = (0, Forward(Character.CurrentRotation) * Character.CurrentSpeed);

    /// <summary>Lets the racer drop out of sight, and sets it down again behind the gap.</summary>
    private void Update_DeathFalling(float dt)
    {
        m_fallVelocity += Physics.Gravity * dt;
        Character.SetTransform(Character.CurrentPosition + (m_fallVelocity * dt), Character.CurrentRotation);
        m_deathFallTime += dt;
        if (m_deathFallTime < GameDefinitionsLoader.RaceSettings.Settings.DeathFallRespawnTime)
        {
            return;
        }
        TrackNew track = RaceScene.Track;
        (RuntimeTrackPiece piece, float distance) = track.GetComponent<TrackRespawnPoints>()?.CalculateRespawnPoint(m_currentTrackPiece!.Identifier, m_splinePosition.m_knotIndex) is { } point
            ? (track.GetTrackPieceFromID(point.DestinationPieceID)!, point.DistanceAlongSpline) : (m_currentTrackPiece!, SplineDistance);
        SetDown(piece, piece.Spline.GetPositionOnSplineWithDistance(distance));
    }

    private void SetDown(RuntimeTrackPiece piece, in SplinePosition place)
    {
        (m_currentTrackPiece, m_splinePosition, m_ribbonOffset) = (piece, place, 0);
        (Vector3 position, Quaternion rotation) = (default, Quaternion.Identity);
        place.GetTransform(ref position, ref rotation);
        Character.SetTransform(position, rotation);
        Character.Params.SetSpeed(0, CharacterParameters.SpeedOverrideType.Terrain);
        Request(State.Running);
    }

    private void BeginFall()
    {
        m_characterSpeedOnLastDrop = Character.CurrentSpeed;
        float threshold = GameDefinitionsLoader.RaceSettings.Settings.SpeedThresholdOnDrop;
        if (m_characterSpeedOnLastDrop < threshold)
        {
            m_characterSpeedOverridenByFall = true;
            Character.Params.SetSpeed(threshold, CharacterParameters.SpeedOverrideType.Terrain);
        }
        Request(State.Falling);
    }

    private void Land()
    {
        if (m_characterSpeedOverridenByFall)
        {
            m_characterSpeedOverridenByFall = false;
            if (!Character.Params.CurrentSpeedOverriden)
            {
                Character.Params.SetSpeed(m_characterSpeedOnLastDrop, CharacterParameters.SpeedOverrideType.Terrain);
            }
        }
        Character.TriggerLandFromFall();
        Request(TrackType == KnotTrackType.Jump ? State.Jumping : State.Running);
    }

    private void OnCharacterSpeedSetWhileFalling(float speed, CharacterParameters.SpeedOverrideType type)
    {
        if (type != CharacterParameters.SpeedOverrideType.EdgeGrind)
        {
            m_characterSpeedOverridenByFall = false;
        }
    }

    /// <summary>Changes between driving and jumping where the road begins or ends.</summary>
    private void FollowTrackType()
    {
        KnotTrackType type = TrackType;
        if (type != m_previousTrackType && type is KnotTrackType.Track or KnotTrackType.Jump)
        {
            Request(type == KnotTrackType.Jump ? State.Jumping : State.Running);
        }
    }

    /// <summary>
    /// Holds a place on the road: finds the nearest lane, keeps to its width, follows its height and turns with it.
    /// Returns the speed across an edge that the racer scrapes, else 0.
    /// </summary>
    private float UpdateVehicleOnSpline(ref Vector3 target, ref Quaternion rotation, out Direction? edge, float steering, float influence, bool lookBack)
    {
        Vector3 up = Up(rotation);
        m_splinePosition = ZKR_SplineUtilities.GetClosestSplinePositionFromAdjacentSplines(target, ref m_currentTrackPiece, up, m_directionFromSpline, lookBack, m_splinePosition);
        (Vector3 point, Quaternion road) = (default, Quaternion.Identity);
        m_splinePosition.GetTransform(ref point, ref road);
        Vector3 right = Right(road), roadUp = Up(road);
        TrackCollisionController collision = Character.TrackCollision;
        edge = ZKR_SplineUtilities.IsGrindingEdge(m_currentTrackPiece!, target, rotation, m_splinePosition, right, collision.ColliderHalfLength, collision.ColliderHalfWidth, GrindingEdgeDetectDistance);
        m_ribbonOffset = edge is null ? LaneSeperationHalved : LaneSeperationHalved - collision.ColliderHalfWidth - GrindingEdgeOffset;
        Vector3 onRibbon = ZKR_SplineUtilities.GetPositionOnRibbon(target, m_splinePosition, right, roadUp, ref m_ribbonOffset);
        if (edge is not null)
        {
            return GrindAlongEdge(ref target, ref rotation, ref edge, point, road);
        }
        BlendWithAdjacentLane(target, up, ref onRibbon, ref road, ref roadUp);
        target += Maths.Project(onRibbon - target, roadUp);
        rotation = Maths.FromTo(up, roadUp) * rotation;
        float heading = TurnOnRoad(ref rotation, road, steering, influence);
        m_directionFromSpline = heading >= 0 ? Direction.Right : Direction.Left;
        SplineRotation = road;
        return 0;
    }

    private float GrindAlongEdge(ref Vector3 target, ref Quaternion rotation, ref Direction? edge, Vector3 point, Quaternion road)
    {
        float across = Math.Abs(Vector3.Dot(Forward(rotation) * Character.CurrentSpeed, Right(road)));
        if (across < GrindingEdgeTolerance)
        {
            (edge, across) = (null, 0);
        }
        target = point + Maths.Project(target - point, Forward(road)) + (Right(road) * m_ribbonOffset);
        rotation = road;
        Character.EdgeGrind();
        (m_directionFromSpline, SplineRotation) = (Direction.Forward, road);
        return across;
    }

    /// <summary>Between two lanes height and lean change evenly from one to the other.</summary>
    private void BlendWithAdjacentLane(Vector3 target, Vector3 up, ref Vector3 onRibbon, ref Quaternion road, ref Vector3 roadUp)
    {
        RuntimeTrackPiece piece = m_currentTrackPiece!;
        SplinePosition beside = m_splinePosition;
        if (!ZKR_SplineUtilities.GetAdjacentSpline(ref piece, ref beside, up, m_ribbonOffset >= 0 ? Direction.Right : Direction.Left))
        {
            return;
        }
        (Vector3 point, Quaternion other) = (default, Quaternion.Identity);
        beside.GetTransform(ref point, ref other);
        float limit = LaneSeperation;
        Vector3 onOther = ZKR_SplineUtilities.GetPositionOnRibbon(target, beside, Right(other), Up(other), ref limit);
        if (Math.Abs(onRibbon.Y - onOther.Y) < LaneHeightDetectionToleranceMax)
        {
            float share = Math.Min(Math.Abs(m_ribbonOffset) / LaneSeperation, 1);
            onRibbon = Vector3.Lerp(onRibbon, onOther, share);
            road = Quaternion.Lerp(road, other, share);
            roadUp = Up(road);
        }
    }

    /// <summary>Steers, lets the road pull the racer along, and keeps it from turning back. Returns its angle to the road.</summary>
    private float TurnOnRoad(ref Quaternion rotation, Quaternion road, float steering, float influence)
    {
        float heading = Forward(road).SignedVectorAngle(Forward(rotation), Up(rotation));
        Turn(ref rotation, steering);
        if (influence > 0)
        {
            Turn(ref rotation, -heading * influence);
            heading *= 1 - influence;
        }
        float most = Character.Params.SteeringMaxAngle;
        if (Math.Abs(heading) > most)
        {
            Turn(ref rotation, (MathF.CopySign(most, heading)) - heading);
        }
        rotation = Quaternion.Normalize(rotation);
        return heading;

        static void Turn(ref Quaternion rotation, float degrees) => rotation = Maths.AngleAxis(degrees, Up(rotation)) * rotation;
    }

    private FloorCheckResult CheckForFloor(Vector3 target, Quaternion rotation)
    {
        float below = Vector3.Dot(target - Character.CurrentPosition, -Up(rotation));
        if (below > DropHeight)
        {
            return FloorCheckResult.AboveTrack;
        }
        if (below >= -CharacterDefaultParameters.Instance!.GroundIntersectionTolerance)
        {
            return FloorCheckResult.OnTrack;
        }
        return TrackType == KnotTrackType.Gap ? FloorCheckResult.FallingIntoGap : FloorCheckResult.BelowTrack;
    }

    /// <summary>Follows the racer's way in short steps and moves it out of every other racer ahead. Karts that slide take more room.</summary>
    private bool SweepForRacers(Vector3 position, Quaternion rotation, float distance, out Vector3 swept)
    {
        bool touched = false;
        CapsuleCollider own = Character.TrackCollision.Collider!;
        Quaternion sliding = rotation * Across(Character);
        do
        {
            position += Forward(rotation) * Math.Min(distance, SweepStep);
            int count = Physics.Overlap(own.ShapeAt(position, sliding), m_collisionColliderCache, m_collisionLayerMask, triggers: true);
            for (int i = 0; i < count; i++)
            {
                Collider other = m_collisionColliderCache[i];
                Vector3 place = other.Transform.Position;
                if (!ReferenceEquals(other, own) && Vector3.Dot(place - position, Forward(SplineRotation)) >= 0 && other.GetComponent<Character>() is { SoftCollisionEnabled: true } racer
                    && Physics.ComputePenetration(own.ShapeAt(position, sliding), other.ShapeAt(place, racer.Transform.Rotation * Across(racer)), out Vector3 away, out float depth))
                {
                    position += away * depth;
                    touched = true;
                }
            }
            distance -= SweepStep;
        }
        while (distance > 0);
        swept = position;
        return touched;

        static Quaternion Across(Character racer) => Maths.AngleAxis(racer.Params.OversteeringAngle, Vector3.UnitY);
    }
}
