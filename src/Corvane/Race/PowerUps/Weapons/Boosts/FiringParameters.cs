using Tarvo.Enums;

namespace Corvane.Race.PowerUps;

/// <summary>The effects that a racer shows while a boost charges, fires, runs and ends.</summary>
public class FiringParameters
{
    public CharacterEffectType m_chargeEffectId = CharacterEffectType.PowerupBoostSpeedCharge;
    public CharacterEffectType m_triggerEffectId = CharacterEffectType.PowerupBoostSpeedFire;
    public CharacterEffectType m_loopEffectId = CharacterEffectType.PowerupBoostSpeedLoop;
    public CharacterEffectType m_expireEffectId = CharacterEffectType.PowerupBoostSpeedExpire;

    /// <summary>Seconds by which firing and running outlast the boost.</summary>
    public float m_trackingEffectEndDelaySeconds;
}
