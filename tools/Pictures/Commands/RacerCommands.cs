using System.Globalization;
using System.Numerics;
using Corvane.Race.Net;
using Corvane.Race.PowerUps;
using Corvane.Race.Simulation;
using Engine;
using Tarvo.Enums;

namespace Pictures.Commands;

/// <summary>Lets racers do something in a race.</summary>
internal static class RacerCommands
{
    public static readonly Command[] All =
    [
        new("give=GLIMLET", "hands the player a power-up; with several uses give=GLIMLET,3", static (_, value) => Give(value.Split(','))),
        new("fire=GLIMLET", "lets the player use one", static (_, value) =>
        {
            Give(value.Split(','));
            WeaponManager.TriggerPowerup(Player);
        }),
        new("attack=GLIMLET", "lets the rival furthest behind use one on the player; attack=GLIMLET,40 from 40 metres behind", static (_, value) => Attack(value.Split(','))),
        new("effect=TYPE,RACER", "lets a racer show an effect, such as CharacterLandFromJump,0", static (_, value) => Racer(value).ActivateEffect(Command.Named<CharacterEffectType>(value.Split(',')[0]), play: true)),
        new("moment=TRIGGER,RACER", "lets a racer's animators play what belongs to a moment, such as On_PlayerWin,0", static (_, value) => Racer(value).AnimationController.SetTrigger(value.Split(',')[0])),
        new("hits", "prints from now on whom weapons hit, and why they miss", static (_, _) => Weapon.OnHitTried += PrintHit),
    ];

    private static string s_lastHit = "";

    private static Character Player => RaceCharactersManager.Instance!.Player!;

    private static Character Racer(string value) => RaceCharactersManager.Instance!.Characters[(int)Command.Number(value.Split(',')[1])];

    /// <summary>A weapon may try it again in each frame: only news are printed.</summary>
    private static void PrintHit(Weapon weapon, Character racer, HitResult result)
    {
        string line = $"{weapon.Type} of {weapon.Owner.CharacterID} on {racer.CharacterID}: {result}";
        if (line != s_lastHit)
        {
            Console.WriteLine(s_lastHit = line);
        }
    }

    private static void Give(string[] powerUp)
    {
        int uses = powerUp.Length > 1 ? int.Parse(powerUp[1], CultureInfo.InvariantCulture) : 1;
        Player.ClearPowerup(instant: true, steal: false);
        Player.AssignPowerup(Command.Named<Glimlet>(powerUp[0]), uses, instant: true, steal: false);
    }

    private static void Attack(string[] attack)
    {
        Character rival = RaceCharactersManager.Instance!.Characters.Where(racer => racer.IsOpponent)
            .MaxBy(racer => RaceWorldInformation.Instance!.GetCharacterDistanceFromEnd(racer.CharacterSessionIndex))!;
        if (attack.Length > 1)
        {
            Transform player = Player.Transform;
            Vector3 behind = player.Position - (player.Forward * (float)Command.Number(attack[1]));
            rival.SetTransform(behind, player.Rotation);
            rival.TrackMovementController.SnapToTrack(behind, player.Rotation);
        }
        WeaponManager.Instance!.OnFire(Command.Named<Glimlet>(attack[0]), 1, 0, rival, Player, SessionManager.CurrentSession!.FixedServerTimeMilliseconds, networkID: 0);
    }
}
