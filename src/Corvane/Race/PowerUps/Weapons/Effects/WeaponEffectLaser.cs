/*
 * Aims a beam from the owner, draws it over the road and strikes the held target when tracking
 * ends. Each tracking frame runs in a fixed order: FindTarget sets the target and length, Turn
 * sets the rotation from that target, and WalkAlongRoad fills m_meshPoints from both, after which
 * the lines, end effects, colours and sound follow. The target is shared by all these steps, and
 * whether there is one also chooses width and colours. Leaving the tracking state clears the beam,
 * tries the hit and lets the target go.
 */
using Corvane.Race.Simulation;
using Corvane.Race.Track;
using Tarvo.Enums;
using static Corvane.Race.Track.TrackConstants;

namespace Corvane.Race.PowerUps;

/// <summary>A beam along the road that locks on to the nearest rival before its owner, and hits it at the end.</summary>
public sealed class WeaponEffectLaser : WeaponEffect
{
    /// <summary>The beam is this much thinner while it has no target.</summary>
    private const float WidthWithoutTarget = 0.6f;

    private readonly LineRenderer[] m_lineRenderers = [];
    private readonly ParticleSystem? m_beamEndCapFX;
    private readonly ParticleSystem? m_beamEndLockFX;
    private readonly ColoredParticleEffect[] m_coloredParticles = [];
    private readonly ColoredRendererEffect[] m_coloredRenderers = [];
    private readonly AnimationCurve m_disperseColorCurve = AnimationCurve.Linear(0, 0, 1, 1);
    private readonly float m_meshVertMinStepDistance = 1;
    private readonly float m_meshVertHeightOffset = 0.1f;
    private readonly float m_meshVertTolerance = 0.1f;
    private readonly float m_meshVertMaxHeightDelta = 1;
    private readonly float m_rotationLerpMultiplier = 20;
    private readonly float m_pitchRise = 0.5f;
    private readonly AudioClip? m_fireLockedAudioClip;
    private readonly AudioClip? m_fireNoLockAudioClip;
    private readonly List<Vector3> m_meshPoints = [];
    private float m_maxTargetDistance;
    private float m_maxTargetCosineAngle;
    private Character? m_target;
    private Quaternion m_currentLaserRotation = Quaternion.Identity;

    public override int DurationMS => (int)(Owner.Params.PowerupLaserDurationInMS * DurationModifier);

    /// <summary>
    /// The strike comes when tracking ends, so the wait is what is left until the disperse time; a
    /// racer who is not the target has an infinite one.
    /// </summary>
    public override float TimeUntilStrike(Character victim) => m_target == victim ? TimeUtils.DeltaMillisecondsToSeconds(DisperseTimeMs - RaceTimeMs) : float.PositiveInfinity;

    protected override void Enter_Dropping()
    {
        // Cleared before the effects are coloured, or a target left from an earlier use would give
        // them the hit colours.
        m_target = null;
        base.Enter_Dropping();
        DisperseEffects(0);
    }

    protected override void Enter_Tracking()
    {
        base.Enter_Tracking();
        CharacterParameters.PowerupModifier modifier = Owner.Params.GetPowerupModifiers(Type);
        (m_maxTargetDistance, m_maxTargetCosineAngle) = (modifier.m_range, MathF.Cos(modifier.m_angle * Maths.DegreesToRadians));
        (m_target, m_currentLaserRotation) = (null, OwnerRotation);
    }

    protected override void Update_Tracking(float dt)
    {
        base.Update_Tracking(dt);
        float length = FindTarget();
        // With a target the beam points straight at it at once. Without one it moves a share of dt
        // * 20 towards the owner's rotation: a fifth of the way at 0.01 s, and all of it from 0.05
        // s on.
        Turn(dt);
        Vector3 end = WalkAlongRoad(length);
        // The walk returns the end without storing it, so it is added here before the lines are
        // drawn.
        m_meshPoints.Add(end);
        Place(m_beamEndCapFX, end, true);
        Place(m_beamEndLockFX, end, m_target != null);
        Draw(m_meshPoints);
        // Runs from 0 to 1 over the weapon's time: with 1000 of 4000 ms left it is 0.75. A
        // duration below 1 would divide by zero and counts as 0.
        float progress = DurationMS < 1 ? 0 : 1 - ((DisperseTimeMs - RaceTimeMs) / (float)DurationMS);
        DisperseEffects(m_disperseColorCurve.Evaluate(progress));
        // The value rises with progress while a target is held, from 1 to 1.5, and falls back to 1
        // when it is lost.
        Hum(m_target != null ? 1 + (progress * m_pitchRise) : 1);
    }

    protected override void Exit_Tracking()
    {
        base.Exit_Tracking();
        m_beamEndCapFX.OrNull()?.Stop();
        m_beamEndLockFX.OrNull()?.Stop();
        m_meshPoints.Clear();
        // Drawing the emptied list takes the beam off the screen.
        Draw(m_meshPoints);
        // The target may be null here, which gives the sound for no lock, as does any result other
        // than a hit.
        bool hit = TryHitCharacter(m_target) == HitResult.Hit;
        // Let go after the hit has been tried but before the last colouring, so the effects end in
        // their idle colours.
        m_target = null;
        TriggerAudio(hit ? m_fireLockedAudioClip : m_fireNoLockAudioClip);
        DisperseEffects(1);
    }

    private static void Place(ParticleSystem? effect, Vector3 place, bool plays)
    {
        if (effect == null)
        {
            return;
        }
        effect.Transform.Position = place;
        // Called in every tracking frame, so an effect that already plays is not started again.
        if (plays && !effect.IsPlaying)
        {
            effect.Play();
        }
        else if (!plays)
        {
            effect.Stop();
        }
    }

    private void Draw(List<Vector3> points)
    {
        foreach (LineRenderer line in m_lineRenderers)
        {
            line.WidthMultiplier = m_target != null ? 1 : WidthWithoutTarget;
            line.SetPoints(points);
        }
    }

    /// <summary>Colours the beam and its ends for a share of its time.</summary>
    private void DisperseEffects(float progress)
    {
        bool hasTarget = m_target != null;
        foreach (ColoredRendererEffect effect in m_coloredRenderers)
        {
            effect.Disperse(hasTarget, progress);
        }
        foreach (ColoredParticleEffect effect in m_coloredParticles)
        {
            effect.Disperse(hasTarget, progress);
        }
    }

    /// <summary>Keeps the target, or takes the nearest rival in the cone; gives the beam's length. A team's helpers aim at all before them.</summary>
    private float FindTarget()
    {
        // A cosine of 0 opens the cone to 90 degrees on either side, so an owner that is not
        // dominant may aim at anything in front of it.
        float cosine = Owner.IsDominant ? m_maxTargetCosineAngle : 0;
        // A held target is kept while it stays within range and cone, even if another rival comes
        // nearer; this stops the beam from jumping between them.
        if (m_target.OrNull() is not { } held || DistanceTo(held) >= m_maxTargetDistance || !WeaponReach.IsInCone(Owner, OwnerRotation, held, cosine))
        {
            m_target = WeaponReach.NearestInCone(Owner, OwnerRotation, m_maxTargetDistance, cosine);
        }
        // With nobody in the cone the beam has its full range.
        return m_target is { } target ? DistanceTo(target) : m_maxTargetDistance;
    }

    private float DistanceTo(Character racer) => Vector3.Distance(racer.CurrentPosition, Owner.Transform.Position);

    /// <summary>The beam follows its target, or swings back to straight ahead.</summary>
    private void Turn(float dt) => m_currentLaserRotation = m_target is { } target
        ? Maths.LookRotation(Maths.Normalise(target.CurrentPosition - Owner.Transform.Position), Owner.Transform.Up)
        : Quaternion.Lerp(m_currentLaserRotation, OwnerRotation, Maths.Clamp01(dt * m_rotationLerpMultiplier));

    /// <summary>Lays the beam on the road, metre by metre, with a point wherever its height changes; it ends at the road's edge.</summary>
    private Vector3 WalkAlongRoad(float length)
    {
        m_meshPoints.Clear();
        RuntimeTrackPiece? piece = Owner.TrackMovementController.CurrentTrackPiece;
        SplinePosition place = piece!.Spline.GetPositionOnSplineWithDistance(Owner.TrackMovementController.SplineDistance);
        Vector3 forward = Vector3.Transform(Vector3.UnitZ, m_currentLaserRotation), up = Vector3.Transform(Vector3.UnitY, m_currentLaserRotation);
        // Starts a little above the owner so that the beam does not lie in the road's surface. The
        // variable risen sums the height changes since the last stored point.
        Vector3 v = Owner.Transform.Position + (up * m_meshVertHeightOffset), risen = default;
        m_meshPoints.Add(v);
        Vector3? pending = null;
        bool atEdge = false;
        // Takes whole steps of 1, so a length of 4.5 gives five of them.
        for (; length > 0 && !atEdge; length -= m_meshVertMinStepDistance)
        {
            v += forward * m_meshVertMinStepDistance;
            // The last spline place is passed in as the starting point for the search, and the
            // piece is changed by reference as the beam crosses on to the next one.
            place = ZKR_SplineUtilities.GetClosestSplinePositionFromAdjacentSplines(v, ref piece, up, Direction.Forward, false, place);
            if (piece is null || !place.m_valid)
            {
                // There is no road to follow beyond this point, so the walk stops with the last
                // step not fitted to a surface.
                break;
            }
            (Vector3 point, Quaternion road) = (v, m_currentLaserRotation);
            place.GetTransform(ref point, ref road);
            up = Vector3.Transform(Vector3.UnitY, road);
            Vector3 right = Vector3.Transform(Vector3.UnitX, road);
            atEdge = ZKR_SplineUtilities.IsGrindingEdge(piece, v, Owner.Transform.Rotation, place, right, DefaultVehicleHalfLength, DefaultVehicleHalfWidth, GrindingEdgeDetectDistance) is not null;
            float offset = atEdge ? 0.5f : LaneSeperationHalved;
            Vector3 onRoad = ZKR_SplineUtilities.GetPositionOnRibbon(v, place, right, up, ref offset);
            // Takes the part of the gap to the road that lies along its up direction, at most 1,
            // and adds the 0.1 offset. On flat road the beam already floats 0.1 up, so -0.1 and
            // 0.1 cancel and nothing rises.
            Vector3 rise = Maths.ClampLength(Maths.Project(onRoad - v, up), m_meshVertMaxHeightDelta) + (up * m_meshVertHeightOffset);
            v += rise;
            risen += rise;
            // Small changes add up until they pass 0.1: with a rise of 0.04 per step the third
            // step, at 0.12, stores a point. Flat stretches need none, which keeps the line short.
            if (!atEdge && risen.Length() > m_meshVertTolerance)
            {
                if (pending is { } before)
                {
                    // The last point passed over is stored first, so the bend begins there and the
                    // stretch before it stays straight.
                    m_meshPoints.Add(before);
                }
                m_meshPoints.Add(v);
                (risen, pending) = (default, null);
            }
            else
            {
                pending = v;
            }
        }
        // At an edge the beam stops there even with a target. Otherwise it ends at the target's
        // rear, half a vehicle's length behind its centre and 0.6 up, or at the last step when
        // there is no target.
        return !atEdge && m_target is { } target ? target.Transform.Position - (target.Transform.Forward * DefaultVehicleHalfLength) + (up * 0.6f) : v;
    }
}
