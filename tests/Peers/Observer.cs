using Corvane.Race.Net;
using Corvane.Race.PowerUps;
using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Peers;

/// <summary>
/// Writes down where a game has all racers, ten times a second of the race clock, every leap of a racer that another game drives, who fires and is
/// hit, and when this machine was too slow for any of that to mean much. Lets its own racers fire once, and then the last one follow whoever
/// leads all from the other game.
/// </summary>
internal sealed class Observer
{
    private const int Interval = 100;

    /// <summary>Metres beyond what its speed explains that a racer may move in a frame.</summary>
    private const float Leap = 1;

    /// <summary>Seconds from which on a frame counts as a stall of this machine.</summary>
    private const double Stall = 0.05;

    /// <summary>The time of the race at which everyone fires.</summary>
    private const long FireTime = 3000;

    /// <summary>The times of the race from which on and until which the last racer follows.</summary>
    private const long FollowTime = 4000, FollowEnd = 5500;

    /// <summary>Metres that it stays behind.</summary>
    private const float FollowDistance = 9;

    private readonly Dictionary<Character, Vector3> m_places = [];
    private long m_next;
    private bool m_hasFired;

    public void Watch(double elapsed)
    {
        if (SessionManager.CurrentSession is not { IsRunning: true } session)
        {
            return;
        }
        long now = session.FixedServerTimeMilliseconds;
        if (m_places.Count == 0)
        {
            ListenToWeapons();
        }
        if (!m_hasFired && session.RunningTimeMilliseconds > FireTime)
        {
            m_hasFired = true;
            Fire();
        }
        if (session.RunningTimeMilliseconds is > FollowTime and < FollowEnd && RaceCharactersManager.Instance!.Characters is [.., { IsLocal: true } follower, { IsNeutral: true, IsLocal: false } leader])
        {
            Vector3 place = leader.CurrentPosition - (leader.Transform.Forward * FollowDistance);
            follower.SetTransform(place, leader.CurrentRotation);
            follower.TrackMovementController.SnapToTrack(place, leader.CurrentRotation);
        }
        if (elapsed > Stall)
        {
            Console.WriteLine($"stall {now}");
        }
        bool isDue = now >= m_next;
        m_next = isDue ? now - (now % Interval) + Interval : m_next;
        foreach (Character racer in RaceCharactersManager.Instance!.Characters)
        {
            Vector3 place = racer.CurrentPosition;
            if (isDue)
            {
                Console.WriteLine($"{(racer.IsLocal ? "own" : "seen")} {racer.CharacterSessionIndex} {now} {place.X} {place.Y} {place.Z}");
            }
            float unexplained = m_places.TryGetValue(racer, out Vector3 last) ? Vector3.Distance(last, place) - (racer.CurrentSpeed * (float)elapsed) : 0;
            if (!racer.IsLocal && !(unexplained < Leap))
            {
                Console.WriteLine($"leap {racer.CharacterSessionIndex} {now} {unexplained}");
            }
            m_places[racer] = place;
        }
    }

    private static void ListenToWeapons()
    {
        foreach (Character racer in RaceCharactersManager.Instance!.Characters)
        {
            racer.OnWeaponTriggered += (weapon, begins) => Console.WriteLine($"{(begins ? "fires" : "fired")} {racer.CharacterSessionIndex} {weapon.Type}");
            racer.OnEffectTriggered += (effect, begins) =>
            {
                if (begins && effect == CharacterEffectType.CharacterSlipstream)
                {
                    Console.WriteLine($"drawn {racer.CharacterSessionIndex}");
                }
                if (begins && effect is CharacterEffectType.CharacterWeaponHit or CharacterEffectType.ObstacleSmall or CharacterEffectType.ObstacleMedium)
                {
                    Console.WriteLine($"hit {racer.CharacterSessionIndex} {effect}");
                }
            };
        }
    }

    private static void Fire()
    {
        foreach (Character racer in RaceCharactersManager.Instance!.Characters.Where(racer => racer.IsLocal))
        {
            racer.AssignPowerup(Glimlet.ProjectileHoming, 1, instant: true, steal: false);
            WeaponManager.TriggerPowerup(racer);
        }
    }
}
