using Corvane.Race.Simulation;
using Corvane.Race.Track;
using Tarvo.Enums;

namespace Corvane.Race.PowerUps;

/// <summary>Is lobbed ahead, bounces, lies still and explodes. Where the road is missing it falls and is lost.</summary>
public sealed class WeaponProjectileBomb : WeaponProjectileBehaviour
{
    /// <summary>Metres that a lost bomb sinks in a second.</summary>
    private const float SinkingSpeed = 60;

    /// <summary>So many seconds after the explosion, whoever drives into it is still hit.</summary>
    private const float BlastSeconds = 0.4f;

    private readonly SphereCollider? m_explosionCollider;
    private readonly ParticleSystem? m_hitTrackEdgeFX;
    private readonly AudioClip? m_hitTrackEdgeAudioClip;
    private readonly ParticleSystem? m_landFX;
    private readonly AudioClip? m_landAudioClip;
    private readonly AudioClip? m_landLoopAudioClip;

    private SubState m_subState;
    private float m_ownerFireVelocity;
    private long m_fallDelayMS;
    private long m_falltimeMS;
    private int m_bounceIndex;
    private float m_arcHeight;
    private float m_arcProgress;
    private bool m_willFallForever;

    private enum SubState { Launched, Bouncing, Falling }

    public override float ColliderActiveDelay => Owner.Params.PowerupProjectileBombColliderActiveDelay;

    private float BounceMS => Math.Max(Owner.Params.PowerupProjectileBombLandBounceTimeInSecs * 1000, 1);

    private float RestMS => Owner.Params.PowerupProjectileBombLandDetonateTimeInSecs * 1000;

    /// <summary>Whether there is no road below.</summary>
    private bool IsOverJump => GetCurrentPiece() is { } piece && piece.Spline.GetKnotType(piece.Spline.GetPositionOnSplineWithDistance(TrackLocation!.SplineDistance).m_knotIndex) == KnotTrackType.Jump;

    public override float GetVelocity()
    {
        float start = (m_ownerFireVelocity == 0 ? Owner.CurrentSpeed : m_ownerFireVelocity) + (Owner.Params.PowerupProjectileBombAdditionalVelocity * VelocityModifier);
        return m_bounceIndex < 0 ? start : start * MathF.Pow(Owner.Params.PowerupProjectileBombLandBounceVelocityMultiplier, m_bounceIndex + 1);
    }

    protected override float ReleaseVelocity => m_ownerFireVelocity;

    protected override bool CanDisperse() => RaceTimeMs >= DisperseTimeMs;

    protected override void Enter_Dropping()
    {
        (m_ownerFireVelocity, m_bounceIndex) = (0, -1);
        base.Enter_Dropping();
    }

    protected override void OnDrop()
    {
        base.OnDrop();
        SetBlast(false);
    }

    protected override void Enter_Tracking()
    {
        m_ownerFireVelocity = Owner.CurrentSpeed;
        m_arcHeight = Owner.Params.PowerupProjectileBombArcHeight;
        (m_subState, m_bounceIndex, m_fallDelayMS, m_arcProgress, m_willFallForever) = (SubState.Launched, -1, 0, 0, false);
        base.Enter_Tracking();
    }

    protected override void Update_Tracking(float dt)
    {
        base.Update_Tracking(dt);
        switch (m_subState)
        {
            case SubState.Launched:
                Fly();
                break;
            case SubState.Bouncing:
                Bounce();
                break;
            case SubState.Falling when !IsFalling:
                (m_subState, m_arcProgress) = (SubState.Bouncing, 0);
                m_fallDelayMS += RaceTimeMs - m_falltimeMS;
                break;
            case SubState.Falling:
                m_willFallForever |= IsOverJump;
                break;
        }
    }

    protected override void Exit_Tracking()
    {
        base.Exit_Tracking();
        TriggerAudioLooping(false, null);
    }

    /// <summary>The explosion reaches everyone in range.</summary>
    protected override void Enter_Disperse()
    {
        base.Enter_Disperse();
        SetBlast(true);
        float range = Owner.Params.GetPowerupModifiers(Type).m_range;
        IReadOnlyList<Character> racers = RaceScene.Racers.Characters;
        for (int i = 0; i < racers.Count; i++)
        {
            if (Vector3.DistanceSquared(racers[i].CurrentPosition, Transform.Position) < range * range)
            {
                TryHitCharacter(racers[i]);
            }
        }
    }

    protected override void Update_Disperse(float dt)
    {
        if (StateTime > BlastSeconds)
        {
            SetBlast(false);
        }
        base.Update_Disperse(dt);
    }

    protected override void UpdateFallStatus(Vector3 before, TrackObjectLocation now, float dt)
    {
        base.UpdateFallStatus(before, now, dt);
        IsFalling |= m_willFallForever || IsOverJump;
        if (m_willFallForever)
        {
            now.OverrideTransform(now.Position - new Vector3(0, SinkingSpeed * dt, 0), now.Rotation);
        }
    }

    protected override (Vector3 Position, Quaternion Rotation) FinalizeTrackLocation(Vector3 before, TrackObjectLocation now, float mass, float dt)
    {
        if (m_subState == SubState.Falling)
        {
            return base.FinalizeTrackLocation(before, now, mass, dt);
        }
        (Vector3 position, Quaternion rotation) = base.FinalizeTrackLocation(before, now, 0, dt);
        return (position + (Vector3.Transform(Vector3.UnitY, rotation) * (MathF.Sin(m_arcProgress * MathF.PI) * m_arcHeight)), rotation);
    }

    protected override void OnSync(RuntimeTrackPiece piece, float splineDistance, float ribbonOffset, Quaternion rotation, float velocity, long triggerTime)
    {
        m_ownerFireVelocity = velocity;
        base.OnSync(piece, splineDistance, ribbonOffset, rotation, velocity, triggerTime);
    }

    private void Fly()
    {
        float landing = DisperseTimeMs - BounceMS - RestMS;
        m_arcProgress = (RaceTimeMs - TriggerTimeMs) / Math.Max(landing - TriggerTimeMs, 1);
        if (HasHitEdge)
        {
            TriggerAudio(m_hitTrackEdgeAudioClip);
            TriggerPFX(m_hitTrackEdgeFX, true);
        }
        if (RaceTimeMs >= landing)
        {
            if (IsFalling)
            {
                BeginFall();
            }
            else
            {
                (m_subState, m_arcProgress) = (SubState.Bouncing, 0);
            }
        }
    }

    private void Bounce()
    {
        float rest = DisperseTimeMs + m_fallDelayMS - RestMS, left = rest - RaceTimeMs;
        if (IsFalling && left <= 0)
        {
            BeginFall();
            return;
        }
        if (left <= 0)
        {
            if (BehaviourActive)
            {
                BehaviourActive = false;
                TriggerAudioLooping(true, m_landLoopAudioClip);
            }
            return;
        }
        float bounces = (1 - (left / BounceMS)) * Owner.Params.PowerupProjectileBombLandBounceCount;
        int index = (int)bounces;
        if (index != m_bounceIndex && IsFalling)
        {
            BeginFall();
            return;
        }
        if (index != m_bounceIndex)
        {
            m_arcHeight *= Owner.Params.PowerupProjectileBombLandBounceArcHeightMultiplier;
            m_bounceIndex = index;
            TriggerAudio(m_landAudioClip);
            TriggerPFX(m_landFX, true);
        }
        m_arcProgress = bounces - index;
    }

    private void SetBlast(bool active)
    {
        if (m_explosionCollider != null)
        {
            m_explosionCollider.Radius = Owner.Params.PowerupProjectileBombExplosionRadius * RadiusModifier;
            m_explosionCollider.Enabled = active;
        }
    }

    private void BeginFall() => (m_subState, m_falltimeMS) = (SubState.Falling, RaceTimeMs);
}
