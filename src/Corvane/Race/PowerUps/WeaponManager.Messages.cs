using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Corvane.Race.Track;
using RaceServerAPI;
using Tarvo.Enums;

namespace Corvane.Race.PowerUps;

/// <summary>What keeps weapons alike on all devices of a race.</summary>
public sealed partial class WeaponManager
{
    /// <summary>Metres by which two games can have a weapon and its victim apart.</summary>
    private const float FarthestFromVictim = 40;

    /// <summary>Tells the others where a projectile of this device was released.</summary>
    public static void ReadyToSync(int networkID, Character character, TrackObjectLocation location, float velocity) =>
        character.SessionPlayer?.GetActionMessage<ProjectileSyncActionMessage>(ActionType.PowerupProjectileSync)?.Send(networkID, location, velocity);

    public static void SendPowerupPatternData(int networkID, Character character, int trackPieceID, float splineDistance, int randomIndex, int spawnNumber) =>
        character.SessionPlayer?.GetActionMessage<PowerupPatternSyncActionMessage>(ActionType.PowerupPatternSync)?.Send(networkID, trackPieceID, splineDistance, randomIndex, spawnNumber);

    /// <summary>Tells the others that a weapon of this device touched an obstacle. Without a race server nobody needs to know.</summary>
    public static void SendObstacleCollision(int networkID, Character character, ObstacleCollision obstacle, long collisionTimeMilliseconds)
    {
        if (RaceScene.Session is { IsLocalConnection: false } && obstacle.GetComponent<IInstanceIdentity>() is { } identity)
        {
            ObstacleCollisionActionMessage.CollisionIdentities kinds = identity.IdentityType == InstanceIdentityType.Network
                ? ObstacleCollisionActionMessage.CollisionIdentities.NetworkNetwork : ObstacleCollisionActionMessage.CollisionIdentities.StaticNetwork;
            character.SessionPlayer?.GetActionMessage<ObstacleCollisionActionMessage>(ActionType.ObstacleCollision)
                ?.Send(identity.Identifier, networkID, collisionTimeMilliseconds, ObstacleCollisionActionMessage.CollisionTarget.Weapon, kinds);
        }
    }

    public void OnSync(int networkID, int trackPieceId, float splineDistance, float ribbonOffset, Quaternion rotation, float velocity, long triggerTime)
    {
        if (m_networkActiveWeapons.TryGetValue(networkID, out Weapon? weapon) && RaceScene.Track.GetTrackPieceFromID(trackPieceId) is { } piece)
        {
            weapon.Sync(piece, splineDistance, ribbonOffset, rotation, velocity, triggerTime);
        }
    }

    public void SyncPowerupPatternData(int networkID, int trackPieceID, float splineDistance, int randomIndex, int spawnNetworkID)
    {
        if (m_networkActiveWeapons.GetValueOrDefault(networkID) is WeaponProjectileQuake quake && RaceScene.Track.GetTrackPieceFromID(trackPieceID) is not null)
        {
            quake.SetObstaclePatternData(trackPieceID, splineDistance, randomIndex, spawnNetworkID);
        }
    }

    /// <summary>A racer was hit as its own game has it. The weapon that did it may go past here, where the two are a little elsewhere: it has done its work all the same.</summary>
    public void UseUp(Glimlet type, int aggressorId, Character victim)
    {
        Weapon? nearest = null;
        float best = FarthestFromVictim * FarthestFromVictim;
        IReadOnlyList<Weapon> weapons = ActiveWeapons(aggressorId);
        for (int i = 0; i < weapons.Count; i++)
        {
            float distance = Vector3.DistanceSquared(weapons[i].Transform.Position, victim.CurrentPosition);
            if (weapons[i].Type == type && distance < best && !weapons[i].IsCharacterIgnored(victim))
            {
                (nearest, best) = (weapons[i], distance);
            }
        }
        nearest.OrNull()?.OnHitElsewhere(victim);
    }

    /// <summary>A weapon of another device has broken an obstacle. It breaks here too when the weapon has come to its end already.</summary>
    public void SyncObstacleCollision(int networkID, ObstacleCollision? obstacle, long collisionTimeMilliseconds)
    {
        if (obstacle == null)
        {
            return;
        }
        if (m_networkActiveWeapons.TryGetValue(networkID, out Weapon? weapon))
        {
            weapon.OnContactNetwork(obstacle, collisionTimeMilliseconds);
        }
        else
        {
            obstacle.OnHit(collisionTimeMilliseconds);
        }
    }
}
