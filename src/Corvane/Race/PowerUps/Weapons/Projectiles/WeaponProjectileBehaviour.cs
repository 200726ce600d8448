using Corvane.Race.Ai;
using Corvane.Race.Track;
using Tarvo.Enums;

namespace Corvane.Race.PowerUps;

/// <summary>
/// A projectile that a behaviour tree steers over the road; where the road drops away it falls. One from another device is caught up
/// from the place and time of its release, and blended into the place where it is there.
/// </summary>
public abstract class WeaponProjectileBehaviour : WeaponProjectile
{
    /// <summary>The road goes down less than this in a frame, even on the steepest hill.</summary>
    private const float SteepDrop = 0.5f;

    /// <summary>Seconds. In one long step a projectile that arrives late would cut the bends.</summary>
    private const float FastForwardStep = 0.02f;

    private readonly float m_mass = 1;
    private AIMemory m_trackAIMemory = null!;
    private AIMemory m_syncAIMemory = null!;
    private Behaviour_Base? m_behaviour;
    private TrackObjectLocation m_reportedLocation = null!;

    /// <summary>Where it flies on the other device, as long as it has not been brought there.</summary>
    private TrackObjectLocation? m_syncObjectLocation;
    private float m_networkBlendDuration;
    private float m_networkBlendTime;

    /// <summary>It has left the road and falls.</summary>
    public bool IsFalling { get; protected set; }

    /// <summary>The tree drives it.</summary>
    protected bool BehaviourActive { get; set; }

    protected AIMemory TrackAIMemory => m_trackAIMemory;

    /// <summary>The tree says that it bounced off the road's edge.</summary>
    protected bool HasHitEdge => m_trackAIMemory.GetOutputField(AIMemoryTypes.FeedbackMessage, false);

    /// <summary>When the player leaves, the course goes before the last weapon.</summary>
    public override RuntimeTrackPiece? GetCurrentPiece() => TrackLocation is null ? null : TracksLoader.Instance.OrNull()?.CurrentTrack.OrNull()?.GetTrackPieceFromID(TrackLocation.TrackPieceID);

    protected override bool CanDisperse() => !IsFalling && base.CanDisperse();

    protected override void Awake()
    {
        base.Awake();
        (m_trackAIMemory, m_syncAIMemory) = (new AIMemory(), new AIMemory());
        m_reportedLocation = new TrackObjectLocation(0, 0, 0, 0, default, default);
        m_behaviour = ImportAITree.Instance.OrNull()?.GetTreeForWeapon(Type)?.Behaviour;
    }

    protected override void OnDrop() => (TrackLocation, m_syncObjectLocation) = (null, null);

    protected override void Enter_Tracking()
    {
        (IsFalling, BehaviourActive) = (false, true);
        TrackObjectLocation location = LocateAtOwner();
        location.Set(location.TrackChunkID, location.TrackPieceID, location.SplineDistance, location.RibbonOffset, location.Position, OwnerRotation, this);
        Steer(m_trackAIMemory, location);
        base.Enter_Tracking();
    }

    protected override void Update_Tracking(float dt)
    {
        if (BehaviourActive && TrackLocation is { } location)
        {
            Vector3 before = location.Position;
            Step(location, dt);
            UpdateFallStatus(before, location, dt);
            (Vector3 position, Quaternion rotation) = FinalizeTrackLocation(before, location, m_mass, dt);
            Transform.SetPositionAndRotation(position, rotation);
        }
        base.Update_Tracking(dt);
    }

    /// <summary>Decides whether it leaves the road or lands again.</summary>
    protected virtual void UpdateFallStatus(Vector3 before, TrackObjectLocation now, float dt)
    {
        bool dropsAway = Vector3.Transform(Vector3.UnitY, now.Rotation).Y > 0.95f && now.Position.Y - before.Y < -SteepDrop;
        IsFalling = (IsFalling || dropsAway) && now.Position.Y < before.Y + (dt * m_mass * Physics.Gravity.Y);
    }

    /// <summary>Where it is shown.</summary>
    protected virtual (Vector3 Position, Quaternion Rotation) FinalizeTrackLocation(Vector3 before, TrackObjectLocation now, float mass, float dt)
    {
        if (IsFalling)
        {
            now.OverrideTransform(now.Position with { Y = before.Y + (dt * Physics.Gravity.Y * mass) }, now.Rotation);
        }
        return (now.Position, now.Rotation);
    }

    protected override void OnSync(RuntimeTrackPiece piece, float splineDistance, float ribbonOffset, Quaternion rotation, float velocity, long triggerTime)
    {
        (Vector3 position, Quaternion road) = (default, Quaternion.Identity);
        piece.Spline.GetPositionOnSplineWithDistance(splineDistance).GetTransform(ref position, ref road);
        position += Vector3.Transform(Vector3.UnitX, road) * ribbonOffset;
        m_syncObjectLocation = m_reportedLocation;
        m_syncObjectLocation.Set(piece.ChunkID, piece.Identifier, splineDistance, ribbonOffset, position, rotation, this);
        Steer(m_syncAIMemory, m_syncObjectLocation);
        m_syncAIMemory.SetInputField(AIMemoryTypes.Speed, GetVelocity());
        m_networkBlendDuration = m_networkBlendTime = TimeUtils.DeltaMillisecondsToSeconds(Owner.Params.PowerupProjectileBlendDurationInMS);

        // no projectile flies longer than its life, whatever the message says
        float behind = Math.Clamp(TimeUtils.DeltaMillisecondsToSeconds(RaceTimeMs - triggerTime), 0, TimeUtils.DeltaMillisecondsToSeconds(DurationMS));
        for (; behind > 0; behind -= FastForwardStep)
        {
            m_behaviour?.Update(m_syncAIMemory, Math.Min(behind, FastForwardStep));
        }
    }

    /// <summary>Lets the tree drive from a place on, towards the racer at whom the projectile was aimed.</summary>
    private void Steer(AIMemory memory, TrackObjectLocation from)
    {
        memory.SetPersistentField(AIMemoryTypes.Position, from);
        memory.SetPersistentField(AIMemoryTypes.DesiredSpeed, m_mass);
        memory.SetPersistentField(AIMemoryTypes.Steering, 0f);
        memory.SetInputField(AIMemoryTypes.CharacterID, Target.OrNull()?.CharacterSessionIndex ?? -1);
    }

    private void Step(TrackObjectLocation location, float dt)
    {
        m_trackAIMemory.SetInputField(AIMemoryTypes.Position, Transform.Position);
        m_trackAIMemory.SetInputField(AIMemoryTypes.Speed, GetVelocity());
        m_behaviour?.Update(m_trackAIMemory, dt);
        if (m_syncObjectLocation is not { } other)
        {
            return;
        }
        m_syncAIMemory.SetInputField(AIMemoryTypes.Speed, GetVelocity());
        m_behaviour?.Update(m_syncAIMemory, dt);
        m_networkBlendTime = Math.Max(m_networkBlendTime - dt, 0);
        if (m_networkBlendTime > 0)
        {
            Blend(location, other, Maths.Clamp01(1 - (m_networkBlendTime / m_networkBlendDuration)));
        }
        else
        {
            location.Set(other.TrackChunkID, other.TrackPieceID, other.SplineDistance, other.RibbonOffset, other.Position, other.Rotation, this);
            m_syncObjectLocation = null;
        }
    }

    /// <summary>Moves towards the other place by a share of the way, and stays on the road.</summary>
    private void Blend(TrackObjectLocation location, TrackObjectLocation other, float share)
    {
        Quaternion rotation = Quaternion.Lerp(location.Rotation, other.Rotation, share);
        Vector3 position = Vector3.Lerp(location.Position, other.Position, share), up = Vector3.Transform(Vector3.UnitY, rotation);
        RuntimeTrackPiece? piece = GetCurrentPiece();
        SplinePosition place = ZKR_SplineUtilities.GetClosestSplinePositionFromAdjacentSplines(position, ref piece, up, TrackConstants.Direction.Forward, lookBack: true);
        if (!place.m_valid)
        {
            place = ZKR_SplineUtilities.GetClosestSplinePositionFromAllSplines(position, ref piece, up);
        }
        if (piece is null)
        {
            return;
        }
        (Vector3 point, Quaternion road) = (position, rotation);
        place.GetTransform(ref point, ref road);
        Vector3 roadUp = Vector3.Transform(Vector3.UnitY, road), right = Vector3.Transform(Vector3.UnitX, road);
        position += roadUp * Vector3.Dot(point - position, roadUp);
        float ribbonOffset = Vector3.Dot(position - point, right);
        location.Set(piece.ChunkID, piece.Identifier, place.m_splineDistance, ribbonOffset, position, Maths.FromTo(up, roadUp) * rotation, this);
    }
}
