using Corvane.Platform;
using Corvane.Race.Net;
using Corvane.Race.Track;
using Quillon.Collections;
using Tarvo.Enums;

namespace Corvane.Race.PowerUps;

/// <summary>The obstacles that weapons leave on the road for a while.</summary>
public sealed partial class WeaponManager
{
    private readonly Queue<WeaponObstacle> m_obstacles = new();
    private Dictionary<Glimlet, SceneObjectPool<ObstacleCollision>>? m_templateObstaclePool;

    /// <summary>Puts an obstacle on the road, turned by some degrees.</summary>
    public ObstacleCollision? AddObstacle(Weapon weapon, ObstacleCollision template, TrackObjectLocation location, long lifetimeMS, float angle, bool friendly, AnimationCurve? ghostAlpha)
    {
        if (SpawnObstacle(weapon.Type, template) is not { } obstacle)
        {
            return null;
        }
        obstacle.Transform.SetPositionAndRotation(location.Position, location.Rotation * Maths.AngleAxis(angle, Vector3.UnitY));
        obstacle.SetAsWeapon(weapon.Type, weapon.Owner.CharacterSessionIndex, weapon.DamageModifier, friendly);
        obstacle.SetGhostAlphaCurve(ghostAlpha);
        obstacle.Respawn(addToTrackObjects: false);
        location.Set(location.TrackChunkID, location.TrackPieceID, location.SplineDistance, location.RibbonOffset, location.Position, location.Rotation, obstacle);
        obstacle.AddLocation(location);
        RaceScene.Road.AddTrackObject(TrackObjectTypes.TrackObstacle, location);
        m_obstacles.Enqueue(new WeaponObstacle(obstacle, RaceScene.Session.FixedServerTimeMilliseconds + lifetimeMS));
        return obstacle;
    }

    /// <summary>Takes an obstacle off the road for good.</summary>
    public static void RemoveObstacle(ObstacleCollision obstacle)
    {
        foreach (WeaponObstacle placed in Instance.OrNull()?.m_obstacles ?? [])
        {
            if (ReferenceEquals(placed.Collision, obstacle))
            {
                placed.Collision = null;        // it may soon stand elsewhere, for another weapon
            }
        }
        obstacle.RemoveObjectFromTrack();
        obstacle.GetComponent<NetworkIdentity>()?.ResetIdentity();
        SceneObjectPool<ObstacleCollision>.Despawn(obstacle);
    }

    /// <summary>Obstacles go in the order in which they came.</summary>
    protected override void Update()
    {
        while (m_obstacles.TryPeek(out WeaponObstacle? first) && RaceScene.Session.FixedServerTimeMilliseconds >= first.ExpireTimeMS)
        {
            m_obstacles.Dequeue();
            first.Collision.OrNull()?.OnWeaponExpire();
        }
    }

    private ObstacleCollision? SpawnObstacle(Glimlet powerupType, ObstacleCollision template)
    {
        m_templateObstaclePool ??= [];
        return m_templateObstaclePool.TryGetOrNew(powerupType, () => RuntimePoolManager.Instance!.CleanAndPool(
            template, Transform, PooledAtOnce, SceneObjectPool<ObstacleCollision>.Behaviour.ExpandIfFull)).SpawnInstance();
    }

    private sealed class WeaponObstacle(ObstacleCollision collision, long expireTimeMS)
    {
        /// <summary>The obstacle, or null once it is gone.</summary>
        public ObstacleCollision? Collision { get; set; } = collision;

        public long ExpireTimeMS { get; } = expireTimeMS;
    }
}
