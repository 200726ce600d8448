using Tarvo.Enums;

namespace Corvane.Race.PowerUps;

/// <summary>Gathers speed and steers towards the racer at whom it was aimed.</summary>
public sealed class WeaponProjectileHoming : WeaponProjectileBehaviour
{
    private float m_velocityCharacter;
    private float m_velocityTarget;
    private float m_velocity;
    private float m_velocityBlendTime;

    public override float GetVelocity() => m_velocity;

    protected override void Enter_Tracking()
    {
        m_velocityCharacter = m_velocity = Owner.CurrentSpeed;
        m_velocityTarget = Owner.Params.PowerupProjectileHomingVelocity * VelocityModifier;
        m_velocityBlendTime = 0;
        base.Enter_Tracking();
    }

    protected override void Update_Tracking(float dt)
    {
        if (BehaviourActive && m_velocity < m_velocityTarget)
        {
            m_velocityCharacter = Math.Max(m_velocityCharacter, Owner.CurrentSpeed);
            m_velocityBlendTime += dt;
            float duration = Math.Max(Owner.Params.PowerupProjectileHomingBlendDurationInMS / 1000f, 0.001f);
            m_velocity = Maths.Lerp(m_velocityCharacter, m_velocityTarget, m_velocityBlendTime / duration);
        }
        base.Update_Tracking(dt);
    }
}
