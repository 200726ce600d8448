using Corvane.Race.PowerUps;
using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Track;

/// <summary>An obstacle that a weapon has thrown up: it has an owner, and goes for good.</summary>
public sealed partial class ObstacleCollision
{
    private Glimlet m_weaponType;
    private int m_weaponOwnerId = -1;
    private float m_weaponDamageModifier;
    private bool m_friendly;
    private AnimationCurve? m_ghostAlphaCurve;

    public void ClearInstance() => (m_weaponType, m_weaponOwnerId, m_friendly, m_ghostAlphaCurve) = (0, -1, false, null);

    /// <summary>Says whose weapon has made the obstacle.</summary>
    public void SetAsWeapon(Glimlet weaponType, int ownerIndex, float damageModifier, bool friendly) =>
        (m_weaponType, m_weaponOwnerId, m_weaponDamageModifier, m_friendly) = (weaponType, ownerIndex, damageModifier, friendly);

    public void SetGhostAlphaCurve(AnimationCurve? curve) => m_ghostAlphaCurve = curve;

    /// <summary>The weapon's time is over.</summary>
    public void OnWeaponExpire() => WeaponManager.RemoveObstacle(this);

    /// <summary>Puts the obstacle up anew.</summary>
    public void Reappear()
    {
        (m_lastCollisionTimeSeconds, m_respawnRoutine) = (0, null);
        ShowMesh(true);
        SetColliderActive(true);
    }

    public void RemoveObjectFromTrack()
    {
        foreach (TrackObjectLocation location in m_objectLocations)
        {
            RaceWorldInformation.Instance?.RemoveTrackObject(TrackObjectTypes.TrackObstacle, location);
        }
        m_objectLocations.Clear();
    }
}
