using Corvane.Race.PowerUps;
using Quillon.Collections;

namespace Corvane.Race.Presentation;

/// <summary>A reticule that tightens as the nearest of the projectiles closes in. It shows only while one comes nearer.</summary>
public sealed class LockOnWarning : Component
{
    private readonly List<Weapon> m_lockOnProjectiles = [];
    private readonly Canvas m_canvas = null!;
    private readonly float m_warningDuration = 5;
    private readonly float m_showCenterDotThreshold = 0.8f;
    private readonly float m_widest = 2.4f;
    private readonly Transform m_reticule = null!;
    private readonly Image m_reticuleCentreImage = null!;

    /// <summary>Time until the next impact as a share of the time for which the warning shows.</summary>
    public float NormalizedTimeUntilImpact { get; private set; }

    public void AddLockOnProjectile(Weapon projectile)
    {
        if (m_lockOnProjectiles.Count == 0)
        {
            m_reticuleCentreImage.Enabled = false;
        }
        m_lockOnProjectiles.AddUnique(projectile);
    }

    /// <summary>True when no projectile is left.</summary>
    public bool RemoveLockOnProjectile(Weapon projectile)
    {
        m_lockOnProjectiles.Remove(projectile);
        return m_lockOnProjectiles.Count == 0;
    }

    protected override void LateUpdate()
    {
        float nearest = float.PositiveInfinity;
        foreach (Weapon projectile in m_lockOnProjectiles)
        {
            nearest = Math.Min(nearest, projectile.Target.OrNull() is { } target ? projectile.TimeUntilStrike(target) : float.PositiveInfinity);
        }
        m_canvas.Enabled = float.IsFinite(nearest);
        if (!m_canvas.Enabled)
        {
            return;
        }
        NormalizedTimeUntilImpact = Maths.Clamp01(nearest / m_warningDuration);
        m_reticuleCentreImage.Enabled |= 1 - NormalizedTimeUntilImpact >= m_showCenterDotThreshold;
        m_reticule.LocalScale = new Vector3(Maths.Lerp(1, m_widest, NormalizedTimeUntilImpact));
    }
}
