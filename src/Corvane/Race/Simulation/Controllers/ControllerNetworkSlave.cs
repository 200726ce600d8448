using Corvane.Race.Ai;
using Corvane.Race.Net;
using Corvane.Race.Track;
using Tarvo.Enums;

namespace Corvane.Race.Simulation;

/// <summary>
/// Steers a racer that another device drives. Its last known state is carried forward to now, and the racer drives after it, a little
/// faster or slower than it, so that it never jumps. When nothing is heard for a while the road leads it on, and when nothing ever was a
/// computer driver takes its place.
/// </summary>
public sealed class ControllerNetworkSlave : ControllerCharacter
{
    /// <summary>Metres a second that the racer may always gain or lose to catch up.</summary>
    private const float PositionCorrectionMinSpeed = 2;

    private readonly float m_positionCorrectionMaxSpeedPercent = 0.4f;
    private readonly float m_rotationLerpMaxDistance = 3;
    private readonly float m_rotationLerpMinDistance = 0.5f;
    private readonly float m_teleportMaxDistance = 20;
    private readonly float m_maxAheadDistance = 2;
    private readonly float m_maxBehindDistance = 4;
    private readonly float m_rotationLerpStrength = 3;
    private readonly float m_lookAhead = 0.4f;

    private readonly AIMemory m_aiMemory = new();
    private readonly MainTrackMovementController m_networkTrackMovementController = new();
    private Behaviour_Base? m_behaviourFallback;
    private bool m_behaviourFallbackActive;
    private SnapshotData m_previousSnapshot;
    private SnapshotData m_currentSnapshot;
    private SnapshotData m_currentSnapshotExtrapolated;

    /// <summary>Metres between the racer and where it should be by now.</summary>
    public float Distance => HasTwoSnapshots ? Vector3.Distance(Character.CurrentPosition, m_currentSnapshotExtrapolated.Position) : 0;

    private bool HasTwoSnapshots => m_previousSnapshot.TimeStamp != 0;

    private static long Now => RaceScene.Session.FixedServerTimeMilliseconds;

    public override void Initialise(Character character)
    {
        base.Initialise(character);
        character.SessionPlayer!.UpdatePlayerFromSnapshot += OnPlayerUpdated;
        character.Params.GrindPenaltyEnabled = false;
        m_behaviourFallback = ImportAITree.Instance.OrNull()?.GetTreeForNetworkFallback()?.Behaviour;
        m_aiMemory.SetInputField(AIMemoryTypes.LookAhead, m_lookAhead);
        m_aiMemory.SetInputField(AIMemoryTypes.CharacterID, character.CharacterSessionIndex);
        m_aiMemory.SetInputField(AIMemoryTypes.TeamLeader, RaceScene.Racers.GetDominantPlayerForTeam(character.SessionPlayer!.TeamID).OrNull()?.CharacterSessionIndex ?? -1);
        m_networkTrackMovementController.Initialise(character);
    }

    public override void UpdateTarget(Vector3 position, Quaternion rotation, MainTrackMovementController movement, float dt)
    {
        if (HasTwoSnapshots)
        {
            m_currentSnapshotExtrapolated = ExtrapolateSnapshot(m_currentSnapshotExtrapolated, dt);
        }
        long lastHeard = Math.Max(m_currentSnapshot.TimeStamp, RaceScene.Session.StartTimeMilliseconds);
        m_behaviourFallbackActive = Now - lastHeard >= Character.Params.NetworkBehaviourFallbackTimeInMS;
        Rubberbanding = m_behaviourFallbackActive && !HasTwoSnapshots ? m_aiMemory.GetPersistentField(AIMemoryTypes.SpeedModifier, 0f) : 0;
        SetSteeringAngle(m_behaviourFallbackActive ? SteerByTree(position, rotation, movement, dt) : m_currentSnapshotExtrapolated.Steering);
    }

    public override bool UpdatePosition(ref Vector3 position, ref Quaternion rotation, MainTrackMovementController movement, float dt)
    {
        if (!HasTwoSnapshots || m_behaviourFallbackActive || movement.InOrPendingFallingState)
        {
            return false;
        }
        SnapshotData target = m_currentSnapshotExtrapolated;
        Vector3 difference = target.Position - position;
        float distance = difference.Length();
        if (distance > m_teleportMaxDistance)
        {
            (position, rotation) = (target.Position, target.Rotation);
            movement.SetPieceSpline(m_networkTrackMovementController.Place);    // by itself it finds no further than to the next piece
            return true;
        }
        Quaternion goal = Quaternion.Slerp(target.Rotation, TowardsTarget(difference, movement.SplineRotation), Maths.Clamp01((distance - m_rotationLerpMinDistance) / m_rotationLerpMaxDistance));
        rotation = Quaternion.Slerp(rotation, goal, Maths.Clamp01(m_rotationLerpStrength * dt));
        float along = Vector3.Dot(difference, Vector3.Transform(Vector3.UnitZ, movement.SplineRotation));
        float share = along < 0 ? -Maths.Clamp01(-along / m_maxAheadDistance) : Maths.Clamp01(along / m_maxBehindDistance);
        if (along > m_maxBehindDistance)
        {
            Character.Params.ResetSpeedOverride();                 // what slows it here its own game knows nothing of
        }
        float range = Math.Max(target.Speed * m_positionCorrectionMaxSpeedPercent, PositionCorrectionMinSpeed);
        Character.Params.SetSpeed(target.Speed + (range * share), CharacterParameters.SpeedOverrideType.Network);
        return true;
    }

    protected override void OnDestroy()
    {
        if (Character.OrNull()?.SessionPlayer is { } player)
        {
            player.UpdatePlayerFromSnapshot -= OnPlayerUpdated;
        }
    }

    /// <summary>The others still drive when the player leaves, and the course goes before its racers.</summary>
    private void OnPlayerUpdated(SnapshotData snapshot)
    {
        if (snapshot.TimeStamp <= m_currentSnapshot.TimeStamp || TracksLoader.Instance.OrNull()?.CurrentTrack.OrNull()?.GetTrackPieceFromID(snapshot.PieceIndex) is not { } piece)
        {
            return;
        }
        (m_previousSnapshot, m_currentSnapshot) = (m_currentSnapshot, snapshot);
        Character.LastNetworkRotation = snapshot.Rotation;
        var place = MainTrackMovementController.PieceSpline.At(piece, snapshot.SplineDistance, snapshot.RibbonOffset);
        if (!HasTwoSnapshots)
        {
            Character.SnapToTrack(place, snapshot.Rotation);
        }
        m_networkTrackMovementController.SetPieceSpline(place);

        // older than this a state says nothing about now
        long age = Math.Min(Now - snapshot.TimeStamp, (long)Character.Params.NetworkBehaviourFallbackTimeInMS);
        m_currentSnapshotExtrapolated = ExtrapolateSnapshot(snapshot, TimeUtils.DeltaMillisecondsToSeconds(age));
    }

    /// <summary>Drives a state on along the road; it stops where it meets the road's edge.</summary>
    private SnapshotData ExtrapolateSnapshot(SnapshotData snapshot, float seconds)
    {
        (Vector3 position, Quaternion rotation) = (snapshot.Position, snapshot.Rotation);
        MainTrackMovementController movement = m_networkTrackMovementController;
        for (float step; seconds > 0; seconds -= step)
        {
            step = Math.Min(seconds, Time.FixedStep);
            if (!movement.DriveOn(ref position, ref rotation, snapshot.Speed, snapshot.Steering, step))
            {
                break;
            }
        }
        return snapshot with
        {
            Position = position,
            Rotation = rotation,
            PieceIndex = movement.CurrentTrackPiece!.Identifier,
            SplineDistance = movement.SplineDistance,
            RibbonOffset = movement.RibbonOffset,
        };
    }

    /// <summary>A racer that was heard of is not steered: the race server counts on the pace at which it follows the road.</summary>
    private float SteerByTree(Vector3 position, Quaternion rotation, MainTrackMovementController movement, float dt)
    {
        float most = HasTwoSnapshots ? 0 : Character.Params.SteeringMaxAngle;
        m_aiMemory.SetInputField(AIMemoryTypes.MaxSteeringAmount, most);
        m_aiMemory.SetInputField(AIMemoryTypes.Steering, Math.Clamp(SteeringAngle, -most, most));
        m_aiMemory.SetInputField(AIMemoryTypes.MovementController, movement);
        m_aiMemory.SetInputField(AIMemoryTypes.Position, position);
        m_aiMemory.SetInputField(AIMemoryTypes.Rotation, rotation);
        m_aiMemory.SetInputField(AIMemoryTypes.Speed, Character.CurrentSpeed);
        m_behaviourFallback?.Update(m_aiMemory, dt);
        return m_aiMemory.GetOutputField(AIMemoryTypes.Steering, 0f);
    }

    /// <summary>Turned from the road towards the target, forwards or backwards, but no further than a racer can turn.</summary>
    private Quaternion TowardsTarget(Vector3 difference, Quaternion road)
    {
        Vector3 up = Vector3.Transform(Vector3.UnitY, road), forward = Vector3.Transform(Vector3.UnitZ, road);
        Vector3 planar = difference - Maths.Project(difference, up);
        if (planar.LengthSquared() < 1e-8f)
        {
            return road;
        }
        float angle = Maths.Angle(planar, Vector3.Dot(forward, planar) < 0 ? -forward : forward);
        return Maths.RotateTowards(road, Maths.LookRotation(planar, up), Math.Min(angle, Character.Params.SteeringMaxAngle));
    }
}
