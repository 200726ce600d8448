using Corvane.Race.Net;
using Corvane.Race.PowerUps;
using Corvane.Race.Track;
using Quillon.Collections;
using RaceServerAPI;
using Tarvo.Enums;

namespace Corvane.Race.Simulation;

/// <summary>Owns a racer's capsule and decides what happens when it touches things on the track.</summary>
public sealed class TrackCollisionController
{
    private Character m_character = null!;
    private TriggerEnterVisitor m_localCollisionVisitor = null!;

    /// <summary>The racer's capsule, or null when its template has none.</summary>
    public CapsuleCollider? Collider { get; private set; }

    /// <summary>How the racer treats other racers.</summary>
    public RaceCollisionType CollisionType { get; private set; }

    public float ColliderHalfLength => Collider == null ? TrackConstants.DefaultVehicleHalfLength : Collider.Height / 2;

    public float ColliderHalfWidth => Collider.OrNull()?.Radius ?? TrackConstants.DefaultVehicleHalfWidth;

    public void Initialise(Character character, RaceCollisionType collisionType)
    {
        (m_character, CollisionType) = (character, collisionType);
        m_localCollisionVisitor = new TriggerEnterVisitor(this);
        Collider = character.GetComponent<CapsuleCollider>();
        RecalculateCollider();
    }

    /// <summary>The racer touches something.</summary>
    public void OnContactEnter(Collider collider)
    {
        if (collider.GetComponent<Touchable>() is { } thing)
        {
            thing.Accept(m_localCollisionVisitor);
        }
    }

    /// <summary>The race server reports that the racer ran into something.</summary>
    public void OnContactEnterNetwork(ObstacleCollision obstacle, long collisionTimeMilliseconds)
    {
        if (m_character.IsActiveAndRacing)
        {
            obstacle.OnHit(collisionTimeMilliseconds, m_character);
        }
    }

    /// <summary>Makes the racer's capsule as large as the kart with all its parts, whose own capsules it replaces.</summary>
    private void RecalculateCollider()
    {
        if (Collider == null)
        {
            return;
        }
        Transform racer = m_character.Transform;
        (Vector3 centre, Vector3 extents) = ColliderExtensions.LocalSpaceColliderBounds(racer, Collider);
        (Vector3 min, Vector3 max) = (centre - extents, centre + extents);
        List<CapsuleCollider> parts = [];
        m_character.SceneObject.GetComponentsInChildren(true, parts);
        foreach (CapsuleCollider part in parts)
        {
            if (part != Collider)
            {
                (centre, extents) = ColliderExtensions.LocalSpaceColliderBounds(racer, part);
                (min, max) = (Vector3.Min(min, centre - extents), Vector3.Max(max, centre + extents));
                part.Enabled = false;
            }
        }
        Collider.FitToLocalSpaceBounds((min + max) / 2, (max - min) / 2);
    }

    /// <summary>The other devices of the race hear of it, since there the racer may have passed by.</summary>
    private void HitObstacle(ObstacleCollision obstacle, Session session)
    {
        // what a weapon has thrown up is gone after the hit, and its number with it
        (IInstanceIdentity? identity, long time) = (obstacle.GetComponent<IInstanceIdentity>(), session.FixedServerTimeMilliseconds);
        int number = identity?.Identifier ?? 0;
        if (obstacle.OnHit(time, m_character) && !session.IsLocalConnection && number != 0)
        {
            m_character.SessionPlayer?.GetActionMessage<ObstacleCollisionActionMessage>(ActionType.ObstacleCollision)?.Send(
                number, m_character.CharacterSessionIndex, time, ObstacleCollisionActionMessage.CollisionTarget.Character,
                identity!.IdentityType == InstanceIdentityType.Network ? ObstacleCollisionActionMessage.CollisionIdentities.NetworkStatic : ObstacleCollisionActionMessage.CollisionIdentities.StaticStatic);
        }
    }

    /// <summary>Knows what each kind of thing does to the racer. What only races has no effect before the start.</summary>
    private sealed class TriggerEnterVisitor : Visitor
    {
        private readonly Character m_character;

        public TriggerEnterVisitor(TrackCollisionController racer)
        {
            m_character = racer.m_character;
            AddVisitor<RacerTrigger>((trigger, _) => trigger.Trigger(m_character));
            AddWhileRacing<Weapon>(weapon => weapon.TryHitCharacter(m_character));
            AddWhileRacing<Dashpad>(dashpad => dashpad.Trigger(m_character));
            AddWhileRacing<SpeedGate>(gate => gate.Trigger(m_character));
            AddWhileRacing<PowerUp>(box =>
            {
                box.Collect(m_character);
                m_character.AnimationController.TriggerSmashModeKill();
                m_character.ActivateEffect(CharacterEffectType.CharacterPowerupPickUpCollect, true);
            });
            AddWhileRacing<CollectablePickUp>(pickUp =>
            {
                if (pickUp.Collect(m_character))
                {
                    m_character.ActivateEffect(CharacterEffectType.CharacterPowerupPickUpCollect, true);
                }
            });
            AddWhileRacing<ObstacleCollision>(obstacle =>
            {
                if (m_character.IsLocal)
                {
                    racer.HitObstacle(obstacle, RaceScene.Session);
                }
            });
        }

        private void AddWhileRacing<T>(Action<T> onContact) where T : Visitable => AddVisitor<T>((thing, _) =>
        {
            if (m_character.IsActiveAndRacing)
            {
                onContact(thing);
            }
        });
    }
}
