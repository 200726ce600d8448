using Corvane.Race.PowerUps;
using Corvane.Race.Track;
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
            nearest = Math.Min(nearest, TimeUntilImpact(projectile));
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

    /// <summary>Infinite for what is spent or has flown past. The way along the road counts: round a hairpin a projectile flies away from its target for a while.</summary>
    private static float TimeUntilImpact(Weapon projectile)
    {
        if (projectile is not WeaponProjectile { Target: { } target } flying || flying.State == Weapon.ProjectileState.Disperse || flying.GetCurrentPiece() is not { } piece)
        {
            return float.PositiveInfinity;
        }
        float way = TrackPlayerProgress.Instance!.GetDistanceBetween(piece, projectile.Transform.Position, target.TrackMovementController.CurrentTrackPiece, target.CurrentPosition);
        float speed = projectile.GetVelocity();
        return speed <= 0 || way < 0 ? float.PositiveInfinity : way / speed;
    }
}
