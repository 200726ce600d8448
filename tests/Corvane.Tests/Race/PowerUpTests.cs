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
                    WeaponManager.TriggerPowerup(racer);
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

    /// <summary>Leaders of some teams carry two power-ups.</summary>
    [Fact]
    public void TheSecondPowerUpIsFiredAfterTheFirst()
    {
        using var race = new RaceRunner();
        race.Start(drivers: [Characters.Noctel, Characters.Vesque, Characters.Tolvek]);
        Assert.True(race.RunUntil(() => RaceRunner.Session.IsRunning, 30));
        Character leader = RaceRunner.Racers.GetDominantPlayerForTeam(Team.TeamA)!;
        leader.AssignPowerup(Glimlet.ProjectileMine, 1, instant: true, steal: false);
        leader.SyncState(Glimlet.ProjectileMine, 1);
        Assert.True(leader.Params.SecondaryPowerup.IsFree, "a connection that was lost brings a second mine");
        leader.AssignPowerup(Glimlet.ProjectileRocket, 1, instant: true, steal: false);
        foreach (Glimlet next in (Glimlet[])[Glimlet.ProjectileMine, Glimlet.ProjectileRocket])
        {
            Assert.True(race.RunUntil(() => leader.PowerupReadyToDeploy, 5), $"{next} is never ready");
            Assert.True(leader.TriggerPowerup(out Glimlet fired, out int count));
            Assert.Equal((next, 1), (fired, count));
            WeaponManager.TriggerPowerup(leader);                // who is impatient loses nothing
        }
        Assert.False(leader.TriggerPowerup(out _, out _));
    }
}
