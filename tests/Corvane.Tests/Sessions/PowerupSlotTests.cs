using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Tests.Sessions;

/// <summary>Item boxes, slots and the race server that fills them.</summary>
public class PowerupSlotTests
{
    private static IReadOnlyList<Character> Racers => RaceRunner.Racers.Characters;

    [Fact]
    public void Racers_that_take_boxes_in_one_frame_all_get_something()
    {
        using var race = new RaceRunner();
        race.Start(powerups: [Glimlet.ProjectileMine]);
        Assert.True(race.RunUntil(() => RaceRunner.Session.IsRunning, 20));
        foreach (Character racer in Racers)
        {
            Assert.True(racer.CollectPowerup(out _));
            Assert.False(racer.CollectPowerup(out _));
        }
        race.Frames(1);
        Assert.All(Racers, racer => Assert.Equal(Glimlet.ProjectileMine, racer.Params.GetPowerupType()));
    }

    [Fact]
    public void A_thief_takes_from_the_first_who_has_something()
    {
        using var race = new RaceRunner();
        race.Start();
        Assert.True(race.RunUntil(() => RaceRunner.Session.IsRunning, 20));
        Racers[3].AssignPowerup(Glimlet.ProjectileBomb, 2, instant: true, steal: false);
        Racers[0].StealPowerup([4, 3]);
        race.Frames(1);
        Assert.Equal((Glimlet.ProjectileBomb, 2), (Racers[0].Params.GetPowerupType(), Racers[0].Params.GetPowerupSpawnCount()));
        Assert.Equal((Glimlet)0, Racers[3].Params.GetPowerupType());
    }

    [Fact]
    public void A_thief_robs_nobody_but_those_it_has_reached()
    {
        using var race = new RaceRunner();
        race.Start();
        Assert.True(race.RunUntil(() => RaceRunner.Session.IsRunning, 20));
        Racers[3].AssignPowerup(Glimlet.ProjectileBomb, 2, instant: true, steal: false);
        Racers[1].StealPowerup([4, 3]);
        race.Frames(1);
        Racers[0].AssignPowerup(Glimlet.ProjectileMine, 1, instant: true, steal: false);
        Racers[5].StealPowerup([4]);
        race.Frames(1);
        Assert.Equal((Glimlet.ProjectileMine, (Glimlet)0), (Racers[0].Params.GetPowerupType(), Racers[5].Params.GetPowerupType()));
    }

    [Fact]
    public void The_second_slot_moves_up_when_the_first_is_used()
    {
        var slots = new CharacterPowerups();
        slots.EnableSecondary();
        Assert.True(slots.AssignPowerup(Glimlet.ProjectileMine, 1, steal: false));
        Assert.False(slots.AssignPowerup(Glimlet.BoostSpeed, 2, steal: false));
        int count = 0;
        Assert.Equal(Glimlet.ProjectileMine, slots.Trigger(ref count, out bool shifted));
        Assert.Equal((1, true, new PowerupUses(Glimlet.BoostSpeed, 2)), (count, shifted, slots.SecondaryPowerup));
    }
}
