using Corvane.Race.PowerUps;
using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Track;

/// <summary>An obstacle that a weapon has thrown up: it has an owner, and goes for good.</summary>
public partial class ObstacleCollision
{
    private readonly float m_removeDelaySeconds;
    private readonly MeshRenderer[] m_ghostedRenderers = [];
    private Glimlet m_weaponType;
    private int m_weaponOwnerId = -1;
    private float m_weaponDamageModifier;
    private bool m_friendly;
    private bool m_expired;
    private AnimationCurve? m_ghostAlphaCurve;

    public void ClearInstance()
    {
        (m_weaponType, m_weaponOwnerId, m_friendly, m_ghostAlphaCurve) = (0, -1, false, null);
        (m_lastCollisionTimeSeconds, m_absence) = (0, Absence.None);
        m_objectLocations.Clear();
        SetAlpha(1);
    }

    /// <summary>Says whose weapon has made the obstacle.</summary>
    public void SetAsWeapon(Glimlet weaponType, int ownerIndex, float damageModifier, bool friendly) =>
        (m_weaponType, m_weaponOwnerId, m_weaponDamageModifier, m_friendly) = (weaponType, ownerIndex, damageModifier, friendly);

    /// <summary>How solid the obstacle looks, by the seconds since it came up; null for as it is.</summary>
    public void SetGhostAlphaCurve(AnimationCurve? curve) => m_ghostAlphaCurve = curve;

    /// <summary>The weapon's time is over, or its obstacle has hit somebody.</summary>
    public void OnWeaponExpire()
    {
        if (m_expired)
        {
            return;
        }
        m_expired = true;
        OnObstacleHit(null);
        if (m_removeDelaySeconds > 0)
        {
            After(m_removeDelaySeconds, this, WeaponManager.RemoveObstacle);
        }
        else
        {
            WeaponManager.RemoveObstacle(this);
        }
    }

    /// <summary>Racers of the owner's side pass through, and so do ghosts.</summary>
    private bool OnWeaponHit(Character character)
    {
        if (character.IsFriendly == m_friendly || character.Params.Ghosted)
        {
            return false;
        }
        character.OnWeaponHit(m_weaponDamageModifier, m_weaponOwnerId, m_weaponType, m_characterHitEffectType);
        OnWeaponExpire();
        return true;
    }

    private void FadeGhost()
    {
        if (m_ghostAlphaCurve is not null)
        {
            SetAlpha(m_ghostAlphaCurve.Evaluate(TimeUtils.DeltaMillisecondsToSeconds(RaceMilliseconds - SpawnTimeMs)));
        }
    }

    private void SetAlpha(float alpha)
    {
        foreach (MeshRenderer renderer in m_ghostedRenderers)
        {
            renderer.Alpha = alpha;
        }
    }
}
