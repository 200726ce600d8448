/*
 * Applies the race server's messages to one racer, and to the weapons and finish data of the
 * running race. Initialise lets the base class store the racer and its session index, then
 * registers the handlers with the racer's SessionPlayer and subscribes SyncState; a racer with a
 * negative index gets none of this. A handler tests the message's concrete type, often together
 * with ValidateActionMessage, and hands the fields to Character or RaceScene.Weapons. OnDestroy
 * ends the SyncState subscription.
 */
using Corvane.Race.Net;
using Corvane.Race.PowerUps;
using Corvane.Race.Track;
using RaceServerAPI;
using Tarvo.Enums;

namespace Corvane.Race.Simulation;

/// <summary>Does to a racer what the race server reports about it.</summary>
public sealed class ControllerNetworkFeedback : Controller
{
    public override void Initialise(Character character)
    {
        base.Initialise(character);
        // The base call has to come first: it sets CharacterSessionIndex, which is -1 until then
        // and would end the method here for every racer. Past this check the code counts on
        // SessionPlayer being there.
        if (CharacterSessionIndex < 0)
        {
            return;
        }
        SessionPlayer player = character.SessionPlayer!;
        player.AddActionHandler(ActionType.PlayerFinished, OnPlayerFinished);
        player.AddActionHandler(ActionType.PowerupCollect, OnAwardPowerup);
        player.AddActionHandler(ActionType.CharacterPowerupSteal, OnCharacterPowerupSteal);
        player.AddActionHandler(ActionType.CharacterPowerupGift, OnCharacterPowerupGift);
        player.AddActionHandler(ActionType.PowerupProjectileFire, OnPowerupProjectileFire);
        player.AddActionHandler(ActionType.PowerupProjectileSync, OnPowerupProjectileSync);
        player.AddActionHandler(ActionType.PowerupPatternSync, OnPowerupPatternSync);
        player.AddActionHandler(ActionType.ObstacleCollision, OnObstacleCollision);
        player.AddActionHandler(ActionType.CharacterDamageExplosive, OnWeaponHit);
        player.SyncPlayerState += Character.SyncState;
    }

    protected override void OnDestroy()
    {
        // Racer and player may be gone by now, or never have been set; the subscription is removed
        // only when both are found.
        if (Character.OrNull()?.SessionPlayer is { } player)
        {
            player.SyncPlayerState -= Character.SyncState;
        }
    }

    private static void OnPlayerFinished(ActionMessage message)
    {
        Session session = RaceScene.Session;
        if (!session.CurrentRunData.HasFinishData(message.PlayerIndex))     // a game that comes back is told of all once more
        {
            session.ReceivePlayerFinished(message.PlayerIndex, message.MessageTime, finished: true);
        }
    }

    private void OnAwardPowerup(ActionMessage message)
    {
        if (message is PowerupCollectActionMessage award && ValidateActionMessage(message))
        {
            Character.AssignPowerup(award.PowerupType, award.SpawnNumber, instant: false, steal: false);
        }
    }

    private void OnCharacterPowerupSteal(ActionMessage message)
    {
        if (message is CharacterPowerupStealActionMessage steal)
        {
            Character.OnStealPowerupOutcome(steal.OpponentIndex, steal.PowerupType, steal.SpawnNumber, forceSteal: true);
        }
    }

    private void OnCharacterPowerupGift(ActionMessage message)
    {
        if (message is CharacterPowerupGiftActionMessage gift)
        {
            // The message's debug flag decides whether the gift is instant; a pickup awarded by
            // the server is not.
            Character.OnGiftPowerupOutcome(gift.GiverIndex, gift.PowerupType, gift.SpawnNumber, instant: gift.IsDebug);
        }
    }

    private void OnPowerupProjectileFire(ActionMessage message)
    {
        if (message is ProjectileFireActionMessage fire && ValidateActionMessage(message))
        {
            // TargetIndex may lead to no racer; the shot is then fired with a null target.
            Character? target = RaceScene.Racers.GetCharacterFromSessionIndex(fire.TargetIndex);
            Character.OnWeaponFire(fire.PowerupType, fire.SpawnCount, fire.Level, target, fire.ActionTime, fire.NetworkID);
        }
    }

    private void OnPowerupProjectileSync(ActionMessage message)
    {
        // The weapon is named by its NetworkID, yet the message must also carry this racer's index
        // and a time other than 0 before the projectile is synced.
        if (message is ProjectileSyncActionMessage sync && ValidateActionMessage(message))
        {
            RaceScene.Weapons.OnSync(sync.NetworkID, sync.TrackPieceId, sync.SplineDistance, sync.RibbonOffset, sync.Rotation, sync.Velocity, sync.ActionTime);
        }
    }

    private void OnPowerupPatternSync(ActionMessage message)
    {
        if (message is PowerupPatternSyncActionMessage pattern && ValidateActionMessage(message))
        {
            RaceScene.Weapons.SyncPowerupPatternData(pattern.WeaponNetworkID, pattern.TrackPieceID, pattern.SplineDistance, pattern.RandomIndex, pattern.SpawnNetworkID);
        }
    }

    private void OnWeaponHit(ActionMessage message)
    {
        if (message is CharacterDamageExplosiveActionMessage hit && ValidateActionMessage(message))
        {
            Character.OnHitElsewhere(hit.Duration, hit.AggressorId, hit.PowerupType);
        }
    }

    /// <summary>What this device's own racers hit has happened already.</summary>
    private void OnObstacleCollision(ActionMessage message)
    {
        if (message is not ObstacleCollisionActionMessage collision || !ValidateActionMessage(message) || Character.IsLocal)
        {
            return;
        }
        // GetObstacleIdentity fills id while the condition is evaluated, so both lookups can use
        // it. Any kind but Network is looked up among the static identities.
        ObstacleCollision? obstacle = collision.GetObstacleIdentity(out int id) == InstanceIdentityType.Network
            ? NetworkIdentity.GetIdentityComponent<ObstacleCollision>(id)
            : StaticIdentity.GetIdentityComponent<ObstacleCollision>(id);
        // A weapon's hit is passed on even with a null obstacle, while the racer's own contact is
        // dropped then.
        if (collision.TargetType == ObstacleCollisionActionMessage.CollisionTarget.Weapon)
        {
            RaceScene.Weapons.SyncObstacleCollision(collision.TargetID, obstacle, collision.CollisionTimeMilliseconds);
        }
        else if (obstacle != null)
        {
            Character.TrackCollision.OnContactEnterNetwork(obstacle, collision.CollisionTimeMilliseconds);
        }
    }

    /// <summary>
    /// Compares with the index stored by Initialise, not with one read afresh from the racer. With
    /// 4 stored, index 4 at time 1200 passes; index 5, or time 0, does not.
    /// </summary>
    private bool ValidateActionMessage(ActionMessage message) => message.PlayerIndex == CharacterSessionIndex && message.ActionTime != 0;
}
