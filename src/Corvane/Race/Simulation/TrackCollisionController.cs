using Corvane.Race.Net;
using Corvane.Race.Net.Actions;
using Corvane.Race.Net.Identities;
using Corvane.Race.PowerUps;
using Corvane.Race.Track;
using Corvane.Race.Track.Collectables;
using RaceServerAPI;
using Tarvo.Enums;

namespace Corvane.Race.Simulation;

/// <summary>Owns a racer's capsule and decides what happens when it touches things on the track.</summary>
public sealed class TrackCollisionController
{
    private Character m_character = null!;

    /// <summary>The racer's capsule, or null when its template has none.</summary>
    public CapsuleCollider? Collider { get; private set; }

    /// <summary>How the racer treats other racers.</summary>
    public RaceCollisionType CollisionType { get; private set; }

    public float ColliderHalfLength => Collider == null ? TrackConstants.DefaultVehicleHalfLength : Collider.Height / 2;

    public float ColliderHalfWidth => Collider.OrNull()?.Radius ?? TrackConstants.DefaultVehicleHalfWidth;

    public void Initialise(Character character, RaceCollisionType collisionType)
    {
        (m_character, CollisionType) = (character, collisionType);
        Collider = character.GetComponent<CapsuleCollider>();
    }

    public void OnContactEnter(Collider collider)
    {
        if (!m_character.IsActiveAndRacing)
        {
            return;
        }
        switch (collider.GetComponent<Visitable>())
        {
            case Weapon weapon:
                weapon.TryHitCharacter(m_character);
                break;
            case Dashpad dashpad:
                dashpad.Trigger(m_character);
                break;
            case PowerUp box:
                box.Collect(m_character);
                m_character.ActivateEffect(CharacterEffectType.CharacterPowerupPickUpCollect, true);
                break;
            case CollectablePickUp thing:
                if (thing.Collect(m_character))
                {
                    m_character.ActivateEffect(CharacterEffectType.CharacterPowerupPickUpCollect, true);
                }
                break;
            case SpeedGate gate:
                gate.Trigger(m_character);
                break;
            case RacerTrigger trigger:
                trigger.Trigger(m_character);
                break;
            case ObstacleCollision obstacle when m_character.IsLocal:
                HitObstacle(obstacle, SessionManager.CurrentSession!);
                break;
        }
    }

    /// <summary>The other devices of the race hear of it, since there the racer may have passed by.</summary>
    private void HitObstacle(ObstacleCollision obstacle, Session session)
    {
        long time = session.FixedServerTimeMilliseconds;
        if (obstacle.OnHit(time, m_character) && !session.IsLocalConnection && obstacle.GetComponent<IInstanceIdentity>() is { Identifier: not 0 } identity)
        {
            m_character.SessionPlayer?.GetActionMessage<ObstacleCollisionActionMessage>(ActionType.ObstacleCollision)?.Send(
                identity.Identifier, m_character.CharacterSessionIndex, time, ObstacleCollisionActionMessage.CollisionTarget.Character,
                identity.IdentityType == InstanceIdentityType.Network ? ObstacleCollisionActionMessage.CollisionIdentities.NetworkStatic : ObstacleCollisionActionMessage.CollisionIdentities.StaticStatic);
        }
    }
}
