using Corvane.Race.Track;
using Tarvo.Enums;

namespace Corvane.Race.PowerUps;

/// <summary>Flies straight on, faster than its owner was, and bounces off the road's edges.</summary>
public sealed class WeaponProjectileRocket : WeaponProjectileBehaviour
{
    private readonly AudioClip? m_hitTrackEdgeAudioClip;
    private float m_ownerFireVelocity;

    public override float GetVelocity() =>
        (m_ownerFireVelocity == 0 ? Owner.CurrentSpeed : m_ownerFireVelocity) + (Owner.Params.PowerupProjectileRocketAdditionalVelocity * VelocityModifier);

    protected override float ReleaseVelocity => m_ownerFireVelocity;

    protected override void Enter_Dropping()
    {
        m_ownerFireVelocity = 0;
        base.Enter_Dropping();
    }

    protected override void Enter_Tracking()
    {
        m_ownerFireVelocity = Owner.CurrentSpeed;
        base.Enter_Tracking();
    }

    protected override void Update_Tracking(float dt)
    {
        base.Update_Tracking(dt);
        if (HasHitEdge)
        {
            TriggerAudio(m_hitTrackEdgeAudioClip);
        }
    }

    protected override void OnSync(RuntimeTrackPiece piece, float splineDistance, float ribbonOffset, Quaternion rotation, float velocity, long triggerTime)
    {
        m_ownerFireVelocity = velocity;
        base.OnSync(piece, splineDistance, ribbonOffset, rotation, velocity, triggerTime);
    }
}
