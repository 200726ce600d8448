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
        leader.SyncState(Glimlet.ProjectileMine, 1, 0);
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

    /// <summary>The race server may have heard of the last shot or not.</summary>
    [Fact]
    public void A_connection_that_breaks_after_a_shot_costs_no_mine_and_brings_none()
    {
        using var race = new RaceRunner();
        race.Start(drivers: [Characters.Noctel, Characters.Vesque, Characters.Tolvek]);
        Assert.True(race.RunUntil(() => RaceRunner.Session.IsRunning, 30));
        Character leader = RaceRunner.Racers.GetDominantPlayerForTeam(Team.TeamA)!;
        foreach ((int held, int told, bool hasSecond) in (ReadOnlySpan<(int, int, bool)>)[(2, 3, false), (2, 2, false), (1, 1, false), (1, 1, true)])
        {
            leader.ClearPowerup(instant: true, steal: false);
            leader.AssignPowerup(Glimlet.ProjectileMine, held, instant: true, steal: false);
            WeaponManager.Instance!.Warmup(Glimlet.ProjectileMine, 1, -1, leader, null, RaceRunner.Session.FixedServerTimeMilliseconds + 250);
            leader.SyncState(Glimlet.ProjectileMine, told, hasSecond ? Glimlet.ProjectileMine : 0);
            Assert.Equal(told + (hasSecond ? 1 : 0), leader.Params.PrimaryPowerup.SpawnCount + leader.Params.SecondaryPowerup.SpawnCount);
        }
        leader.Params.SetPowerupGiftSentPending();
        leader.SyncState(Glimlet.ProjectileMine, 1, 0);
        Assert.Equal(1, leader.Params.GetPowerupSpawnCount());              // nobody has got it
    }
}
