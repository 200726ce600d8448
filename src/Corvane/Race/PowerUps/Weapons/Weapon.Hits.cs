using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Corvane.Race.Track;
using Quillon.Collections;
using Tarvo.Enums;

namespace Corvane.Race.PowerUps;

/// <summary>Whom a weapon hits, and what happens when it meets things on the track.</summary>
public abstract partial class Weapon
{
    private static readonly CastHit[] s_sweepHits = new CastHit[16];

    private readonly bool m_collideWithObjects = true;
    private readonly bool m_collideWithPlayers;
    private readonly bool m_disperseOnPlayerCollision = true;
    private readonly ProjectileState[] m_hitStates = [ProjectileState.Tracking];
    private readonly bool m_canBeMagnetised;
    private readonly CharacterEffectType m_characterHitEffectType = CharacterEffectType.CharacterWeaponHit;
    private readonly AudioClip? m_hitAudioClip;
    private TriggerEnterVisitor? m_localCollisionVisitor;

    /// <summary>Hears of every attempt to hit a racer, and what became of it.</summary>
    public static event Action<Weapon, Character, HitResult>? OnHitTried;

    /// <summary>Hits a racer if it can; each racer only once.</summary>
    public HitResult TryHitCharacter(Character? character) => TryHitCharacter(character, m_disperseOnPlayerCollision);

    public HitResult TryHitCharacter(Character? character, bool disperseOnHit)
    {
        if (character.OrNull() is not { } racer)
        {
            return HitResult.NotRacing;
        }
        HitResult result = WhyItMisses(racer) ?? (TakeHit(racer) ? HitResult.Hit : HitResult.Withstood);
        if (result == HitResult.Hit)
        {
            racer.Audio.TriggerWeaponHit(m_hitAudioClip);
            IgnoreCharacter(racer);
            if (disperseOnHit)
            {
                ForceDisperse();
            }
        }
        OnHitTried?.Invoke(this, racer, result);
        return result;
    }

    /// <summary>Tells a racer that it is hit; it may withstand.</summary>
    public bool TakeHit(Character character) => character.OnWeaponHit(DamageModifier, Owner.CharacterSessionIndex, m_type, m_characterHitEffectType);

    /// <summary>The weapon has hit a racer in the game that drives it.</summary>
    public void OnHitElsewhere(Character racer)
    {
        IgnoreCharacter(racer);
        if (m_collideWithPlayers && m_disperseOnPlayerCollision)
        {
            ForceDisperse();
        }
    }

    /// <summary>Spares a racer from now on.</summary>
    public void IgnoreCharacter(Character? character)
    {
        if (character.OrNull() is { } racer)
        {
            m_ignorePlayerList |= BitOf(racer);
        }
    }

    public bool IsCharacterIgnored(Character character) => character.CharacterSessionIndex < 0 || (m_ignorePlayerList & BitOf(character)) != 0;

    /// <summary>Spares the whole team, the owner included.</summary>
    public void IgnoreTeamMates()
    {
        IReadOnlyList<Character> racers = RaceScene.Racers.Characters;
        for (int i = 0; i < racers.Count; i++)
        {
            if (racers[i].SessionPlayer?.TeamID == Owner.SessionPlayer?.TeamID)
            {
                IgnoreCharacter(racers[i]);
            }
        }
    }

    /// <summary>Whether a racer's magnet pulls this weapon in.</summary>
    public virtual bool CanMagnetise(Character? character, float magnetiseDistanceSqr) =>
        m_canBeMagnetised && State == ProjectileState.Tracking && character.OrNull() is { } racer && CanBeMagnetisedToCharacter(racer, magnetiseDistanceSqr);

    public virtual bool Magnetise(Character character)
    {
        m_magnetTarget = character;
        IgnoreCharacter(character);
        m_stateMachine.SetState(ProjectileState.Magnet);
        return true;
    }

    /// <summary>The weapon touches something on the track; only while it is at work.</summary>
    public void OnContact(Collider collider)
    {
        if (State == ProjectileState.Tracking && collider.GetComponent<Touchable>() is { } thing)
        {
            thing.Accept(m_localCollisionVisitor ??= new TriggerEnterVisitor(this));
        }
    }

    /// <summary>Another device has seen this weapon touch an obstacle.</summary>
    public void OnContactNetwork(ObstacleCollision obstacle, long collisionTimeMilliseconds) => OnContact_Obstacle(obstacle, collisionTimeMilliseconds, shouldDisperse: true);

    /// <summary>Touches everything on a way, however fast it was covered.</summary>
    protected void Sweep(Vector3 from, Vector3 to, float radius)
    {
        Vector3 way = to - from;
        float length = way.Length();
        int hits = length < 1e-4f ? 0 : Physics.SphereCast(from, radius, way / length, length, s_sweepHits, WeaponManager.TrackObjectColliderLayers, triggers: true);
        for (int i = 0; i < hits; i++)
        {
            if (s_sweepHits[i].Collider is { } collider && !ReferenceEquals(collider.SceneObject, SceneObject))
            {
                OnContact(collider);
            }
        }
        Array.Clear(s_sweepHits, 0, hits);                                  // or the last things that were hit keep their course
    }

    protected virtual bool CanBeMagnetisedToCharacter(Character character, float magnetDistanceSqr) =>
        Vector3.DistanceSquared(character.Transform.Position, Transform.Position) < magnetDistanceSqr;

    protected virtual void OnContact_Obstacle(ObstacleCollision obstacle, long collisionTimeMilliseconds, bool shouldDisperse)
    {
        if (!m_collideWithObjects)
        {
            TriggerPFX(m_terrainPassThroughFX, true);
        }
        else if (!IsDisperseStateActiveOrPending && obstacle.OnHit(collisionTimeMilliseconds, this) && shouldDisperse)
        {
            ForceDisperse();
        }
    }

    protected override void OnTriggerEnter(Collider other)
    {
        if (other.GetComponent<Character>() is { } racer)
        {
            TryHitCharacter(racer);
        }
        else
        {
            OnContact(other);
        }
    }

    /// <summary>Why a racer cannot be hit now, or null.</summary>
    private HitResult? WhyItMisses(Character racer) =>
        !m_collideWithPlayers ? HitResult.HarmsNobody
        : !racer.IsActiveAndRacing ? HitResult.NotRacing
        : !m_hitStates.Contains(State) || Owner.CharacterSessionIndex < 0 ? HitResult.NotAtWork
        : IsCharacterIgnored(racer) ? HitResult.Spared
        : racer.Params.Ghosted ? HitResult.Ghosted
        : ColliderActiveDelay > 0 && RaceTimeMs - TriggerTimeMs < TimeUtils.SecondsToMilliseconds(ColliderActiveDelay) ? HitResult.TooEarly
        : null;

    private static int BitOf(Character character) => 1 << character.CharacterSessionIndex;

    /// <summary>Weapons of two teams end each other; those of one team pass.</summary>
    private void OnContact_Weapon(Weapon other)
    {
        if (Owner.SessionPlayer?.TeamID != other.Owner.SessionPlayer?.TeamID && m_collideWithObjects && other.m_collideWithObjects && !IsDisperseStateActiveOrPending)
        {
            ForceDisperse();
            other.ForceDisperse();
        }
    }

    /// <summary>Knows what each kind of thing on the track does to the weapon.</summary>
    private sealed class TriggerEnterVisitor : Visitor
    {
        public TriggerEnterVisitor(Weapon weapon)
        {
            AddVisitor<ObstacleCollision>((obstacle, _) =>
            {
                if (weapon.Owner.IsLocal)
                {
                    long time = RaceTimeMs;
                    WeaponManager.SendObstacleCollision(weapon.NetworkID, weapon.Owner, obstacle, time);
                    weapon.OnContact_Obstacle(obstacle, time, shouldDisperse: true);
                }
            });
            AddVisitor<RuntimeFinishLine>((_, _) => weapon.ForceDisperse());
            AddVisitor<Weapon>((other, _) => weapon.OnContact_Weapon(other));
        }
    }
}
