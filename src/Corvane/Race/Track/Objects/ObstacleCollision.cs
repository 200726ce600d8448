using Corvane.Platform;
using Corvane.Race.Net;
using Corvane.Race.PowerUps;
using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Track;

/// <summary>Something solid in the way. It may break when it is hit, reward whoever broke it, and come back.</summary>
public partial class ObstacleCollision : Touchable<ObstacleCollision>, IPoolable<ObstacleCollision>
{
    /// <summary>What does not break hits the same racer again only after this while, however long they touch.</summary>
    private const float ContactSeconds = 1;
    private const float LocationRefreshSeconds = 0.2f;

    private readonly Density m_collisionType = Density.Medium;
    private readonly SceneObject? m_meshRoot;
    private readonly bool m_isDestructible = true;
    private readonly float m_respawnTime;
    private readonly float m_activeDelayAfterRespawn;
    private readonly CharacterEffectType m_characterHitEffectType;
    private readonly EngineEvent m_onRespawn = new();
    private readonly CollisionCooldown m_contacts = new(ContactSeconds);
    private readonly List<TrackObjectLocation> m_objectLocations = [];
    private Absence m_absence;
    private double m_activeAt;
    private bool m_returnsToTrack;
    private double m_lastCollisionTimeSeconds;
    private Vector3 m_lastPosition;
    private double m_lastPositionRefreshTime;

    /// <summary>How far a broken obstacle is on its way back.</summary>
    private enum Absence { None, Gone, ComingUp }

    /// <summary>How much a thing slows whoever runs into it.</summary>
    public enum Density { None = -1, Small, Medium, Large }

    public Density Type => m_collisionType;

    public Collider? Collider { get; private set; }

    /// <summary>Whether this is one of the enemy's machines.</summary>
    public bool IsGrimbot => SceneObject.Tag == AppConstants.TagGrimbot;

    /// <summary>Race time at which the obstacle last came up.</summary>
    public long SpawnTimeMs { get; private set; }

    private static long RaceMilliseconds => RaceScene.Session.FixedServerTimeMilliseconds;

    public void AddLocation(TrackObjectLocation location) => m_objectLocations.Add(location);

    public void RemoveObjectFromTrack()
    {
        foreach (TrackObjectLocation location in m_objectLocations)
        {
            RaceScene.Road.RemoveTrackObject(TrackObjectTypes.TrackObstacle, location);
        }
    }

    public void SetColliderActive(bool active)
    {
        if (Collider.OrNull() is { } collider)
        {
            collider.Enabled = active;
        }
    }

    /// <summary>A racer has run into the obstacle, at a time of the race clock. False when that changes nothing any more.</summary>
    public bool OnHit(long collisionTimeMilliseconds, Character character)
    {
        if (!ValidateCollisionTime(collisionTimeMilliseconds) || (!m_isDestructible && !m_contacts.TryCollide(character)))
        {
            return false;
        }
        if (m_weaponType != 0)
        {
            return OnWeaponHit(character);
        }
        if (!character.TakeObstacleHit(m_collisionType, m_characterHitEffectType))
        {
            return false;
        }
        if (OnObstacleHit(character.SessionPlayer))
        {
            Reward(character, m_givePowerUpOnDestructionWithCharacter, m_giveBoostOnDestructionWithCharacter);
        }
        return true;
    }

    /// <summary>A weapon has run into the obstacle; false when that changes nothing any more.</summary>
    public bool OnHit(long collisionTimeMilliseconds, Weapon weapon)
    {
        bool spared = m_weaponType != 0 && weapon.Owner.IsFriendly == m_friendly && !weapon.AllowFriendlyFire;
        if (!ValidateCollisionTime(collisionTimeMilliseconds) || spared || !OnObstacleHit(weapon.Owner.SessionPlayer))
        {
            return false;
        }
        Reward(weapon.Owner, m_givePowerUpOnDestructionWithGlimlet, m_giveBoostOnDestructionWithGlimlet && IsNearEnoughForBoost(weapon.Owner));
        return true;
    }

    /// <summary>The obstacle breaks by nobody's doing; false when that changes nothing any more.</summary>
    public bool OnHit(long collisionTimeMilliseconds) => ValidateCollisionTime(collisionTimeMilliseconds) && OnObstacleHit(null);

    /// <summary>
    /// Whether a collision still counts: reports from other devices come late. The obstacle returns so long after the earliest one.
    /// Times that lie ahead of the race clock are taken as now, or the obstacle would never return.
    /// </summary>
    public bool ValidateCollisionTime(long collisionTimeMilliseconds)
    {
        double now = TimeUtils.MillisecondsToSeconds(RaceMilliseconds), time = Math.Min(TimeUtils.MillisecondsToSeconds(collisionTimeMilliseconds), now), last = m_lastCollisionTimeSeconds;
        bool valid = m_respawnTime > 0 ? time + m_respawnTime > now : time > last;
        m_lastCollisionTimeSeconds = valid && now > last && time < last ? time : Math.Max(time, last);
        return valid;
    }

    /// <summary>Breaks the obstacle; false when it cannot break.</summary>
    public bool OnObstacleHit(SessionPlayer? player)
    {
        if (!m_isDestructible)
        {
            return false;
        }
        RemoveObjectFromTrack();
        SetColliderActive(false);
        if (m_absence == Absence.None)
        {
            ShowMesh(m_respawnTime == 0 && m_weaponType == 0);
            PlayCollisionFX();
            if (m_respawnTime > 0)
            {
                Respawn(addToTrackObjects: true);
            }
        }
        CountForScore(player);
        if (IsGrimbot)
        {
            QXEventDispatch.GenerateEvent(EventNames.GrimbotDestroyed, this, player is null ? null : RaceScene.Racers.GetCharacterFromSessionIndex(player.Index));
        }
        return true;
    }

    /// <summary>Lets the obstacle come up, so long after it was last hit.</summary>
    public void Respawn(bool addToTrackObjects)
    {
        ShowMesh(false);
        (m_absence, m_returnsToTrack) = (Absence.Gone, addToTrackObjects);
        ComeBack();
    }

    protected override void Awake()
    {
        Collider = GetComponentInChildren<Collider>(true);
        UseEffects(true);
    }

    protected override void OnDestroy() => UseEffects(false);

    protected override void Update()
    {
        ComeBack();
        FadeGhost();
        Vector3 position = Transform.Position;
        if (m_objectLocations.Count > 0 && position != m_lastPosition && Time.Now - m_lastPositionRefreshTime > LocationRefreshSeconds)
        {
            (m_lastPosition, m_lastPositionRefreshTime) = (position, Time.Now);
            foreach (TrackObjectLocation location in m_objectLocations)
            {
                ZKR_SplineUtilities.GetClosestTrackObjectLocation(position, Transform.Rotation, location.TrackPieceID, location);
            }
        }
    }

    private void ShowMesh(bool visible) => m_meshRoot.OrNull()?.SetActive(visible);

    private void ComeBack()
    {
        if (m_absence == Absence.Gone && TimeUtils.MillisecondsToSeconds(RaceMilliseconds) >= m_lastCollisionTimeSeconds + m_respawnTime)
        {
            PlayRespawnFX();
            (m_absence, m_activeAt) = (Absence.ComingUp, Time.Now + m_activeDelayAfterRespawn);
        }
        else if (m_absence == Absence.ComingUp && Time.Now >= m_activeAt)
        {
            for (int i = 0; m_returnsToTrack && i < m_objectLocations.Count; i++)
            {
                RaceScene.Road.AddTrackObject(TrackObjectTypes.TrackObstacle, m_objectLocations[i]);
            }
            ShowMesh(true);
            SetColliderActive(true);
            (m_absence, m_expired, SpawnTimeMs) = (Absence.None, false, RaceMilliseconds);
            m_onRespawn.Invoke();
        }
    }
}
