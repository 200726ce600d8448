using Corvane.Race.Net;
using Corvane.Race.PowerUps;
using Corvane.Race.Simulation;
using Corvane.Race.Track;
using RaceServerAPI;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>What a game tells the others in a race.</summary>
public sealed class RaceReportTests : ServerRace
{
    /// <summary>The slab is gone the moment it is hit: the others have to hear of it all the same, or it stays in their way.</summary>
    [Fact]
    public void The_others_hear_who_ran_into_a_quakes_slab()
    {
        StartRace(countdown: 500);
        Run(() => RaceRunner.Session.IsRunning);
        Character racer = RaceRunner.Racers.Player!;
        Run(() => racer.CurrentSpeed > 20);
        ObstacleCollision slab = Raise(RaceRunner.Racers.Characters.First(other => other.IsOpponentTo(racer)), new TrackObjectLocation(racer));
        slab.GetComponent<NetworkIdentity>()!.InitialiseIdentity(77);
        var report = racer.SessionPlayer!.GetActionMessage<ObstacleCollisionActionMessage>(ActionType.ObstacleCollision)!;
        long before = report.ActionTime;
        Run(() => !slab.SceneObject.ActiveSelf);
        Assert.True(report.ActionTime > before);
        StopServer();
    }

    private static ObstacleCollision Raise(Character owner, TrackObjectLocation place)
    {
        place.OverrideTransform(place.Position + (owner.Transform.Forward * 20), place.Rotation);
        Weapon quake = WeaponManager.Instance!.SpawnTemplate(Glimlet.ProjectileQuake)!;
        quake.Drop(owner, null, owner.Params.GetPowerupModifiers(Glimlet.ProjectileQuake), RaceRunner.Session.FixedServerTimeMilliseconds, 1);
        var template = Engine.Resources.Load<SceneObject>("quake_slab")!.GetComponent<ObstacleCollision>()!;
        return WeaponManager.Instance.AddObstacle(quake, template, place, 5000, 0, friendly: false, null)!;
    }
}
