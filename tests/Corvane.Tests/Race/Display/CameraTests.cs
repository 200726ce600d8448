using Corvane.Race.PowerUps;
using Corvane.Race.Presentation;
using Corvane.Race.Simulation;
using Quillon;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>Through whose eyes the player sees the race.</summary>
public sealed class CameraTests
{
    /// <summary>A rocket that is still on its way then has nothing to say to the camera.</summary>
    [Fact]
    public void At_the_finish_the_camera_swings_round_the_racer_without_a_jump()
    {
        using var race = new RaceRunner();
        race.Start(player: true);
        Assert.True(race.RunUntil(() => RaceRunner.Session.IsRunning, 20));
        race.Frames(300);
        Character player = RaceRunner.Racers.Player!;
        player.AssignPowerup(Glimlet.ProjectileRocket, 1, instant: true, steal: false);
        WeaponManager.TriggerPowerup(player);
        race.Frames(6);
        RaceWorldInformation.Instance!.FinishLine!.TriggerEndOfRace(player);
        (Vector3 before, float longest) = (Seen(), 0);
        for (int i = 0; i < 90; i++)
        {
            race.Frames(1);
            Vector3 now = Seen();
            (longest, before) = (Math.Max(longest, Vector3.Distance(now, before)), now);
        }
        Assert.InRange(longest, 0.05f, 2);
        Assert.True(before.Z > 2, $"the driver's face is not to be seen: {before}");

        Vector3 Seen() => player.Transform.InverseTransformPoint(Camera.Main!.Transform.Position);
    }

    [Fact]
    public void The_view_turns_over_while_left_and_right_are_exchanged()
    {
        using var race = new RaceRunner();
        race.Start(player: true);
        Assert.True(race.RunUntil(() => RaceRunner.Session.IsRunning, 20));
        Camera camera = Camera.Main!;
        camera.SceneObject.AddComponent<CameraViewInversion>();
        QXEventDispatch.GenerateEvent("ReverseControlsBegin");
        race.Frames(30);
        Assert.InRange(camera.Viewport.Width, 0, 0.2f);
        race.Frames(40);
        Assert.Equal((true, 1f), (camera.IsMirrored, camera.Viewport.Width));
        QXEventDispatch.GenerateEvent("ReverseControlsEnd");
        race.Frames(70);
        Assert.Equal((false, 1f), (camera.IsMirrored, camera.Viewport.Width));
        Assert.Empty(race.Problems);
    }
}
