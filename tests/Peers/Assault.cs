using Corvane.Race.Net;
using Corvane.Race.PowerUps;
using Corvane.Race.Simulation;
using Corvane.Race.Track;
using Quillon;
using Tarvo.Enums;

namespace Peers;

/// <summary>
/// Lets the racers of one game use power-ups on those of the other one, each on a victim of its own, and writes down who is struck by what.
/// </summary>
internal sealed class Assault
{
    /// <summary>Milliseconds of the race until the first attack, and from one to the next: whoever was hit cannot be hit for a while.</summary>
    private const long FirstAttack = 4000;
    private const long Interval = 4000;

    /// <summary>So long before it an attacker stays at its place, so that the other game has it there too; and so long it was far away before, or it would only drift there.</summary>
    private const long Approach = 1800;
    private const long Absence = 400;

    /// <summary>Metres between the victims: each is alone with its attacker.</summary>
    private const float Apart = 150;

    /// <summary>What is used, and how far ahead of its victim the attacker is.</summary>
    private static readonly (Glimlet PowerUp, float Ahead)[] s_attacks =
    [
        (Glimlet.ProjectileBomb, 5), (Glimlet.ProjectileQuake, 60), (Glimlet.ProjectileLightning, -30),
        (Glimlet.ProjectileRocket, -8), (Glimlet.ProjectileMine, 15), (Glimlet.ProjectileSpikes, -3),
        (Glimlet.ProjectileHoming, -30), (Glimlet.ProjectileTrail, 8), (Glimlet.BoostDrill, -3),
        (Glimlet.ProjectileLaser, -15), (Glimlet.BoostInvincibility, -3), (Glimlet.BoostGrimbotBlast, -4),
    ];

    private readonly HashSet<Glimlet> m_seen = [];
    private readonly HashSet<Glimlet> m_aimed = [];
    private readonly bool m_attacks;
    private int m_round;
    private bool m_hasBegun;

    public Assault(bool attacks)
    {
        m_attacks = attacks;
        QXEventDispatch.RegisterInterest("CharacterHit", this);
    }

    public void Watch()
    {
        if (SessionManager.CurrentSession is not { IsRunning: true } session)
        {
            return;
        }
        Character[] own = [.. RaceCharactersManager.Instance!.Characters.Where(racer => racer.IsLocal)], others = [.. RaceCharactersManager.Instance.Characters.Where(racer => !racer.IsLocal)];
        if (m_attacks)
        {
            Attack(own, others, session.RunningTimeMilliseconds - FirstAttack - (m_round * Interval));
        }
        else if (!m_hasBegun)
        {
            m_hasBegun = true;
            Spread(own);
        }
        foreach (Weapon weapon in others.SelectMany(racer => racer.Params.ActiveWeapons))
        {
            if (float.IsFinite(weapon.TimeUntilStrike(RaceCharactersManager.Instance.Player!)) && m_aimed.Add(weapon.Type))
            {
                Console.WriteLine($"aimed {weapon.Type}");
            }
        }
    }

    private void Attack(Character[] own, Character[] others, long time)
    {
        bool fires = !m_hasBegun && time >= 0;
        for (int i = 0; i < own.Length && (m_round * own.Length) + i < s_attacks.Length; i++)
        {
            (Glimlet powerUp, float ahead) = s_attacks[(m_round * own.Length) + i];
            Put(own[i], others[i].CurrentPosition + (others[i].Transform.Forward * (time < -Approach ? -70 : ahead)), others[i].CurrentRotation);
            if (fires)
            {
                own[i].ClearPowerup(instant: true, steal: false);
                own[i].AssignPowerup(powerUp, 1, instant: true, steal: false);
                WeaponManager.TriggerPowerup(own[i]);
            }
        }
        m_hasBegun |= fires;
        if (time > Interval - Approach - Absence)
        {
            (m_round, m_hasBegun) = (m_round + 1, false);
        }
    }

    private static void Spread(Character[] racers)
    {
        for (int i = 0; i < racers.Length; i++)
        {
            RuntimeTrackPiece piece = racers[i].TrackMovementController.CurrentTrackPiece!;
            (Vector3 place, Quaternion road) = (default, Quaternion.Identity);
            ZKR_SplineUtilities.AdvanceDistanceAlongSpline(ref piece, racers[i].TrackMovementController.SplineDistance, Apart * i).GetTransform(ref place, ref road);
            Put(racers[i], place, road);
        }
    }

    private static void Put(Character racer, Vector3 place, Quaternion rotation)
    {
        racer.SetTransform(place, rotation);
        racer.TrackMovementController.SnapToTrack(place, rotation);
    }

    private void Event_CharacterHit(int playerIndex, Glimlet glimletType, ObstacleCollision.Density density)
    {
        if (glimletType == 0)
        {
            return;
        }
        Console.WriteLine($"hit {playerIndex} {glimletType}");
        if (RaceCharactersManager.Instance!.GetCharacterFromSessionIndex(playerIndex) is { IsLocal: true } && m_seen.Add(glimletType))
        {
            Console.WriteLine($"struck {glimletType}");
        }
    }
}
