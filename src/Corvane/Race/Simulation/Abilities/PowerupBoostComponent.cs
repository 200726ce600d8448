using Corvane.Race.Net;
using Tarvo.Enums;

namespace Corvane.Race.Simulation;

/// <summary>The boosts that power-ups give a racer; of several, the strongest counts.</summary>
public sealed class PowerupBoostComponent(CharacterBase owner)
{
    private readonly List<BoostDefinition> m_boostList = new(5);
    private readonly HyperBoostEvaluator m_hyperBoost = new();

    public bool IsActive => m_boostList.Count > 0 || m_hyperBoost.IsActive;

    /// <summary>How many times the boost's base speed is added to the racer's.</summary>
    public float SpeedModifier { get; private set; }

    public bool SpeedModifierActive => SpeedModifier > 0;

    /// <summary>How strongly the road turns the racer along meanwhile; 0 leaves that to its handling.</summary>
    public float SplineInfluence { get; private set; }

    public bool SplineInfluenceActive => SplineInfluence > 0;

    /// <summary>The race clock at which the last boost ends.</summary>
    public long ExpirationTime { get; private set; }

    /// <summary>Whether the racer is not seen meanwhile.</summary>
    public bool HideOwner { get; private set; }

    /// <summary>Adds a boost until a time of the race clock. The speed boost fades out, all others end at once.</summary>
    public void StartBoost(Glimlet powerupType, float speedModifier, float splineInfluence, long expirationTime, long duration, bool hideOwner)
    {
        if (powerupType == Glimlet.BoostSpeed)
        {
            m_hyperBoost.InitialTrigger(speedModifier, expirationTime, duration);
        }
        else
        {
            m_boostList.Add(new BoostDefinition(speedModifier, splineInfluence, expirationTime));
        }
        HideOwner = hideOwner;
        Update();
    }

    public void Update()
    {
        long now = RaceScene.Session.FixedServerTimeMilliseconds;
        (SpeedModifier, SplineInfluence, ExpirationTime) = (m_hyperBoost.Evaluate(), 0, 0);
        for (int i = m_boostList.Count - 1; i >= 0; i--)
        {
            BoostDefinition boost = m_boostList[i];
            if (boost.ExpirationTime < now)
            {
                m_boostList.RemoveAt(i);
                continue;
            }
            SpeedModifier = Math.Max(SpeedModifier, boost.SpeedModifier);
            SplineInfluence = Math.Max(SplineInfluence, boost.SplineInfluence);
            ExpirationTime = Math.Max(ExpirationTime, boost.ExpirationTime);
        }
    }

    public void Reset() => m_boostList.Clear();

    /// <summary>Ends all boosts at once.</summary>
    public void OnFinish()
    {
        m_boostList.Clear();
        if (m_hyperBoost.IsActive)
        {
            m_hyperBoost.Reset();
            owner.ActivateEffect(CharacterEffectType.PowerupBoostSpeedFire, false);
        }
    }

    private readonly record struct BoostDefinition(float SpeedModifier, float SplineInfluence, long ExpirationTime);
}
