/*
 * Carries the race server's messages about one racer over to that racer, the session or the weapon
 * manager. Initialise stores the racer and registers the handlers with its SessionPlayer; when a
 * message comes, a handler checks its concrete type, and some also ask IsForRacer, before its
 * fields are passed on. State updates take a shorter path: SyncPlayerState calls the racer's own
 * SyncState until OnDestroy takes it off. The finish handler alone reads the plain message without
 * a type check.
 */
using Corvane.Race.Net;
using Corvane.Race.Net.Actions;
using Corvane.Race.Net.Identities;
using Corvane.Race.PowerUps;
using Corvane.Race.Track;
using RaceServerAPI;
using Tarvo.Enums;

namespace Corvane.Race.Simulation;

/// <summary>Does to a racer what the race server reports about it.</summary>
public sealed class ControllerNetworkFeedback : Component
{
    private Character m_character = null!;

    /// <summary>
    /// Needs a racer that already has its SessionPlayer, since the handlers are registered there.
    /// The racer is stored first because the SyncState subscription and the handlers read it from
    /// the field.
    /// </summary>
    public void Initialise(Character character)
    {
        m_character = character;
        SessionPlayer player = character.SessionPlayer!;
        player.AddActionHandler(ActionType.PlayerFinished, OnPlayerFinished);
        player.AddActionHandler(ActionType.PowerupCollect, OnAwardPowerup);
        player.AddActionHandler(ActionType.CharacterPowerupSteal, OnCharacterPowerupSteal);
        player.AddActionHandler(ActionType.CharacterPowerupGift, OnCharacterPowerupGift);
        player.AddActionHandler(ActionType.PowerupProjectileFire, OnProjectileFire);
        player.AddActionHandler(ActionType.PowerupProjectileSync, OnProjectileSync);
        player.AddActionHandler(ActionType.PowerupPatternSync, OnPatternSync);
        player.AddActionHandler(ActionType.ObstacleCollision, OnObstacleCollision);
        player.SyncPlayerState += m_character.SyncState;
    }

    protected override void OnDestroy()
    {
        // Takes off the same method of the same racer that Initialise added, so m_character must
        // not be exchanged in between. Without a racer or player there is nothing to take off.
        if (m_character.OrNull()?.SessionPlayer is { } player)
        {
            player.SyncPlayerState -= m_character.SyncState;
        }
    }

    private static void OnPlayerFinished(ActionMessage message) =>
        SessionManager.CurrentSession?.ReceivePlayerFinished(message.PlayerIndex, message.MessageTime, finished: true);

    private void OnAwardPowerup(ActionMessage message)
    {
        if (message is PowerupCollectActionMessage award && IsForRacer(message))
        {
            m_character.AssignPowerup(award.PowerupType, award.SpawnNumber, instant: false, steal: false);
        }
    }

    private void OnCharacterPowerupSteal(ActionMessage message)
    {
        if (message is CharacterPowerupStealActionMessage steal)
        {
            m_character.OnStealPowerupOutcome(steal.OpponentIndex, steal.PowerupType, steal.SpawnNumber, forceSteal: true);
        }
    }

    private void OnCharacterPowerupGift(ActionMessage message)
    {
        if (message is CharacterPowerupGiftActionMessage gift)
        {
            m_character.OnGiftPowerupOutcome(gift.GiverIndex, gift.PowerupType, gift.SpawnNumber, instant: gift.IsDebug);
        }
    }

    private void OnProjectileFire(ActionMessage message)
    {
        if (message is ProjectileFireActionMessage fire && IsForRacer(message))
        {
            // An index that leads to no racer gives a null target, which is handed on as it is;
            // without a weapon manager the shot is dropped.
            Character? target = RaceCharactersManager.Instance!.GetCharacterFromSessionIndex(fire.TargetIndex);
            WeaponManager.Instance.OrNull()?.OnFire(fire.PowerupType, fire.SpawnCount, fire.Level, m_character, target, fire.ActionTime, fire.NetworkID);
        }
    }

    private static void OnProjectileSync(ActionMessage message)
    {
        if (message is ProjectileSyncActionMessage sync)
        {
            WeaponManager.Instance.OrNull()?.OnSync(sync.NetworkID, sync.TrackPieceId, sync.SplineDistance, sync.RibbonOffset, sync.Rotation, sync.Velocity, sync.ActionTime);
        }
    }

    private static void OnPatternSync(ActionMessage message)
    {
        if (message is PowerupPatternSyncActionMessage pattern)
        {
            WeaponManager.Instance.OrNull()?.SyncPowerupPatternData(pattern.WeaponNetworkID, pattern.TrackPieceID, pattern.SplineDistance, pattern.RandomIndex, pattern.SpawnNetworkID);
        }
    }

    /// <summary>What this device's own racers hit has happened already.</summary>
    private void OnObstacleCollision(ActionMessage message)
    {
        if (message is not ObstacleCollisionActionMessage collision || !IsForRacer(message) || m_character.IsLocal)
        {
            return;
        }
        // The number alone does not tell which obstacle is meant: the returned kind chooses where
        // to look it up, and any kind but Network counts as static.
        ObstacleCollision? obstacle = collision.GetObstacleIdentity(out int id) == InstanceIdentityType.Network
            ? NetworkIdentity.GetIdentityComponent<ObstacleCollision>(id)
            : StaticIdentity.GetIdentityComponent<ObstacleCollision>(id);
        // A weapon's hit is passed on even when no obstacle was found or the racer is not racing;
        // the racer's own hit needs both.
        if (collision.TargetType == ObstacleCollisionActionMessage.CollisionTarget.Weapon)
        {
            WeaponManager.Instance.OrNull()?.SyncObstacleCollision(collision.TargetID, obstacle, collision.CollisionTimeMilliseconds);
        }
        else if (m_character.IsActiveAndRacing)
        {
            obstacle.OrNull()?.OnHit(collision.CollisionTimeMilliseconds, m_character);
        }
    }

    /// <summary>
    /// With session index 2, a message for player 2 at time 51000 passes, while one for player 3,
    /// or one with time 0, is ignored.
    /// </summary>
    private bool IsForRacer(ActionMessage message) => message.PlayerIndex == m_character.CharacterSessionIndex && message.ActionTime != 0;
}
