using Corvane.Race.PowerUps;
using Corvane.Race.Simulation;
using Corvane.Race.Track;
using Tarvo.Enums;
using Session = Corvane.Race.Net.Session;

namespace Corvane.Tests;

public class EventModeTests
{
    [Fact]
    public void Broken_machines_give_the_whole_team_a_power_up()
    {
        using var race = new RaceRunner();
        race.Start(laps: 1, modifiers: [GameplayModifier.GrimbotBlast]);
        Assert.True(race.RunUntil(() => RaceRunner.Session.IsRunning, 20));
        Character leader = RaceRunner.Racers.GetCharacterFromSessionIndex(0)!;
        Assert.True(leader.TryGetModifierEvent(out GrimbotBlastLeaderEvent? part));
        ObstacleCollision[] machines = [.. TracksLoader.Instance!.CurrentTrack!.GetComponent<TrackSpawning>()!.AllGrimbotInstances];
        List<(int, int)> steps = [];
        part.OnBuildUpUpdate += (current, target) => steps.Add((current, target));
        foreach (ObstacleCollision machine in machines[..3])
        {
            machine.OnObstacleHit(leader.SessionPlayer);
        }
        Assert.Equal([(1, 3), (2, 3), (3, 3), (0, 3)], steps);
        race.Frames(60);
        foreach (int index in (int[])[0, 1, 2])
        {
            Assert.Contains(WeaponManager.Instance!.ActiveWeapons(index), weapon => weapon.Type == Glimlet.BoostGrimbotBlast);
        }
        Assert.True(race.RunUntil(() => RaceRunner.Session.GameState == Session.GameStateType.Finished, 150));
        Assert.Empty(race.Problems);
    }

    [Fact]
    public void A_leader_whom_nobody_can_catch_drops_things_before_the_field()
    {
        using var race = new RaceRunner();
        race.Start(laps: 1, modifiers: [GameplayModifier.SlipstreamMayhem]);
        Assert.True(race.RunUntil(() => RaceRunner.Session.IsRunning, 20));
        Character leader = RaceRunner.Racers.GetCharacterFromSessionIndex(6)!;
        int dropped = 0;
        leader.OnWeaponTriggered += (_, active) => dropped += active ? 1 : 0;
        int ahead = 0, frames = 0;
        Assert.True(race.RunUntil(
            () =>
            {
                frames++;
                ahead += Distance(leader.CharacterSessionIndex) > Distance(RaceRunner.Racers.ParticipantPositions[0]) ? 1 : 0;
                return RaceRunner.Session.GameState == Session.GameStateType.Finished;
            },
            150));
        Assert.InRange((float)ahead / frames, 0.7f, 1);
        Assert.InRange(dropped, 1, 2);
        Assert.Equal([0, 1, 2, 3, 4, 5], RaceRunner.Session.Participants.Select(player => player.FinalPosition).Order());
        Assert.Empty(race.Problems);

        static float Distance(int index) => RaceWorldInformation.Instance!.GetCharacterCurrentDistance(index);
    }

    [Fact]
    public void A_magnet_draws_what_such_a_leader_drops()
    {
        using var race = new RaceRunner();
        race.Start(laps: 1, modifiers: [GameplayModifier.SlipstreamMayhem]);
        Assert.True(race.RunUntil(() => RaceRunner.Session.IsRunning, 20));
        (Character leader, Character racer) = (RaceRunner.Racers.GetCharacterFromSessionIndex(6)!, RaceRunner.Racers.GetCharacterFromSessionIndex(0)!);
        WeaponManager.Instance!.OnFire(Glimlet.ProjectileMine, 1, 0, leader, null, RaceRunner.Session.FixedServerTimeMilliseconds, networkID: 0);
        Weapon mine = WeaponManager.Instance.ActiveWeapons(6)[0];
        racer.SetMagnetMode(true, 40 * 40, MagnetComponent.MagneticObject.Weapons);
        Assert.True(race.RunUntil(() => mine.State == Weapon.ProjectileState.Magnet, 5), "the mine stays on the road");
        Assert.Empty(race.Problems);
    }

    [Fact]
    public void Things_to_collect_lie_along_the_lap_and_count_once()
    {
        using var race = new RaceRunner();
        race.Start(laps: 1, modifiers: [GameplayModifier.Collectables]);
        Assert.True(race.RunUntil(() => RaceRunner.Session.IsRunning, 20));
        List<CollectablePickUp> things = [];
        Scenes.FindComponents(includeInactive: false, things);
        Assert.Equal(8, things.Count);
        Character leader = RaceRunner.Racers.GetCharacterFromSessionIndex(0)!;
        int collected = 0;
        Assert.True(leader.TryGetModifierEvent(out CollectablesLeaderEvent? collecting));
        collecting.OnCollected += (_, count) => collected = count;
        Assert.All(things, thing => Assert.False(thing.Collect(RaceRunner.Racers.GetCharacterFromSessionIndex(3)!)));
        Assert.All(things, thing => Assert.True(thing.Collect(leader)));
        Assert.Equal(8, collected);
        race.Frames(1);
        Assert.Empty(race.Problems);
    }

    [Fact]
    public void A_time_trial_gives_a_boost_at_the_start_and_for_each_lap()
    {
        using var race = new RaceRunner();
        race.Start(laps: 2, player: true, mode: RaceMode.TimeTrial1P);
        Assert.True(race.RunUntil(() => RaceRunner.Session.IsRunning, 20));
        Character racer = RaceRunner.Racers.Player!;
        foreach (int lapsToGo in (int[])[2, 1])
        {
            Assert.True(race.RunUntil(() => racer.Params.GetPowerupType() == Glimlet.BoostSpeed, 90));
            Assert.Equal(lapsToGo, RaceManager.Instance!.LapsRemaining);
            racer.ClearPowerup(instant: true, steal: false);
        }
        Assert.True(race.RunUntil(() => RaceRunner.Session.GameState == Session.GameStateType.Finished, 90));
        Assert.Empty(race.Problems);
    }

    [Fact]
    public void A_magnet_draws_boxes_that_are_near_and_brings_them_back()
    {
        using var race = new RaceRunner();
        race.Start(laps: 1, powerups: [Glimlet.ProjectileMine]);
        Assert.True(race.RunUntil(() => RaceRunner.Session.IsRunning, 20));
        List<PowerUp> boxes = [];
        Scenes.FindComponents(includeInactive: false, boxes);
        Character racer = RaceRunner.Racers.GetCharacterFromSessionIndex(0)!;
        Dictionary<PowerUp, Vector3> places = boxes.ToDictionary(box => box, box => box.Transform.Position);
        racer.SetMagnetMode(true, 20 * 20, MagnetComponent.MagneticObject.Powerups);
        Assert.True(race.RunUntil(() => boxes.Exists(box => box.Transform.Position != places[box]), 60));
        Assert.True(race.RunUntil(() => racer.Params.GetPowerupType() == Glimlet.ProjectileMine, 5));
        racer.SetMagnetMode(false, 0, 0);
        race.Frames(240);
        Assert.All(boxes, box => Assert.Equal(places[box], box.Transform.Position));
        Assert.Empty(race.Problems);
    }
}
