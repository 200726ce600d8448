using Corvane.Race.Net;

namespace Corvane.Race.Simulation;

/// <summary>The strength of the speed boost over time: full for its duration, then falling evenly to nothing.</summary>
public sealed class HyperBoostEvaluator
{
    private const long BoostDecelerationTime = 1000;

    private long m_initialBoostExpiration;
    private long m_hyperExpiration;
    private long m_lastBoostRenew;
    private float m_peakBoostModifier = 2;

    public bool IsActive => Now < m_lastBoostRenew + BoostDecelerationTime || Now < m_hyperExpiration;

    private static long Now => RaceScene.Session.FixedServerTimeMilliseconds;

    public void InitialTrigger(float modifier, long expirationTime, long duration) =>
        (m_peakBoostModifier, m_initialBoostExpiration, m_hyperExpiration) = (modifier, Now + duration, expirationTime);

    public float Evaluate()
    {
        long now = Now;
        if (!IsActive)
        {
            return 0;
        }
        if (now < m_initialBoostExpiration)
        {
            m_lastBoostRenew = now;
            return m_peakBoostModifier;
        }
        return Math.Max(0, 1 - ((now - m_lastBoostRenew) / (float)BoostDecelerationTime)) * m_peakBoostModifier;
    }

    public void Reset() => (m_initialBoostExpiration, m_hyperExpiration, m_lastBoostRenew) = (0, 0, 0);
}
