using Corvane.Race.PowerUps;
using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Tests;

public sealed class PowerUpTests
{
    /// <summary>Six racers fire whatever there is, as fast as the rules let them, on a course with bridges and crossings.</summary>
    [Fact]
    public void AllPowerUpsInAWildRace()
    {
        using var race = new RaceRunner();
        race.Start(laps: 12);
        Assert.True(race.RunUntil(() => RaceRunner.Session.IsRunning, 30));
        Glimlet[] all = Enum.GetValues<Glimlet>();
        var fired = new HashSet<Glimlet>();
        foreach (Character racer in RaceRunner.Racers.Characters)
        {
            racer.OnWeaponTriggered += (weapon, _) => fired.Add(weapon.Type);
        }
        int most = 0;
        for (int second = 0; second < 300; second++)
        {
            foreach (Character racer in RaceRunner.Racers.Characters)
            {
                Glimlet next = all[((second * (racer.CharacterSessionIndex + 1)) + racer.CharacterSessionIndex) % all.Length];
                if (!racer.IsFinished && racer.Params.GetPowerupType() == 0 && !racer.Params.Ghosted)
                {
                    racer.AssignPowerup(next, 1, instant: true, steal: false);
                    GlimletManager.TriggerPowerup(racer);
                }
            }
            race.Frames(60);
            most = Math.Max(most, RaceRunner.Racers.Characters.Sum(racer => racer.Params.ActiveWeapons.Count));
        }
        Assert.Empty(race.Problems);
        Assert.Empty(all.Except(fired));
        Assert.InRange(most, 6, 120);
        race.Frames(60 * 45);
        Assert.True(RaceRunner.Racers.Characters.Sum(racer => racer.Params.ActiveWeapons.Count) < 12, "weapons are left over");
        Assert.Empty(race.Problems);
    }

    /// <summary>A shot from behind stops a rival; team-mates are spared.</summary>
    [Theory]
    [InlineData(Glimlet.ProjectileRocket, 12)]
    [InlineData(Glimlet.ProjectileHoming, 30)]
    [InlineData(Glimlet.ProjectileLightning, 30)]
    [InlineData(Glimlet.ProjectileLaser, 20)]
    [InlineData(Glimlet.BoostGrimbotBlast, 4)]
    public void ARivalAheadIsHit(Glimlet powerup, float ahead)
    {
        using var race = new RaceRunner();
        race.Start();
        Assert.True(race.RunUntil(() => RaceRunner.Session.IsRunning, 30));
        race.Frames(120);
        Character shooter = RaceRunner.Racers.Characters.First(racer => racer.SessionPlayer!.TeamID == Team.TeamA);
        Character victim = RaceRunner.Racers.Characters.First(racer => racer.IsOpponentTo(shooter));
        var struck = new List<Character>();
        foreach (Character racer in RaceRunner.Racers.Characters)
        {
            racer.OnEffectTriggered += (effect, play) =>
            {
                if (play && effect == CharacterEffectType.CharacterWeaponHit)
                {
                    struck.Add(racer);
                }
            };
        }
        Vector3 place = shooter.CurrentPosition + (shooter.Transform.Forward * ahead);
        victim.SetTransform(place, shooter.CurrentRotation);
        victim.TrackMovementController.SnapToTrack(place, shooter.CurrentRotation);
        race.Frames(2);
        shooter.AssignPowerup(powerup, 1, instant: true, steal: false);
        GlimletManager.TriggerPowerup(shooter);
        Assert.True(race.RunUntil(() => struck.Count > 0, 8), "nobody was hit");
        Assert.DoesNotContain(struck, racer => !racer.IsOpponentTo(shooter));
    }

    /// <summary>Leaders of some teams carry two power-ups.</summary>
    [Fact]
    public void TheSecondPowerUpIsFiredAfterTheFirst()
    {
        using var race = new RaceRunner();
        race.Start(drivers: [Characters.Noctel, Characters.Vesque, Characters.Tolvek]);
        Assert.True(race.RunUntil(() => RaceRunner.Session.IsRunning, 30));
        Character leader = RaceRunner.Racers.GetDominantPlayerForTeam(Team.TeamA)!;
        leader.AssignPowerup(Glimlet.ProjectileMine, 1, instant: true, steal: false);
        leader.AssignPowerup(Glimlet.ProjectileRocket, 1, instant: true, steal: false);
        foreach (Glimlet next in (Glimlet[])[Glimlet.ProjectileMine, Glimlet.ProjectileRocket])
        {
            Assert.True(race.RunUntil(() => leader.PowerupReadyToDeploy, 5), $"{next} is never ready");
            Assert.True(leader.TriggerPowerup(out Glimlet fired, out int count));
            Assert.Equal((next, 1), (fired, count));
        }
        Assert.False(leader.TriggerPowerup(out _, out _));
    }
}
