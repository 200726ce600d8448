using Corvane.Input;
using Corvane.Race.Simulation;
using Engine.Tests;
using SDL;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>A player drives: device events go in, the kart turns.</summary>
public sealed class SteeringTests : IDisposable
{
    private readonly RaceRunner m_race = new();

    public SteeringTests() => DeviceInput.Connect(GameHost.Current!, 1280, 720);

    private static float Steering => ControlSystemManager.Instance!.SteeringAmount;

    public void Dispose() => m_race.Dispose();

    [Fact]
    public void Keys_steer_in_the_frame_in_which_they_go_down()
    {
        StartDriving();
        Character kart = RaceCharactersManager.Instance!.Characters.First(character => character.Controller is ControllerPlayer);
        foreach ((KeyCode key, float side) in new[] { (KeyCode.LeftArrow, -1), (KeyCode.D, 1f) })
        {
            DeviceInput.Key(key, true);
            m_race.Frames(1);
            Assert.Equal((side, side), (Steering, Math.Sign(kart.Controller.SteeringAngle)));
            DeviceInput.Key(key, false);
            m_race.Frames(1);
            Assert.Equal((0f, 0f), (Steering, kart.Controller.SteeringAngle));
        }
        Assert.Empty(m_race.Problems);
    }

    private void StartDriving()
    {
        m_race.Start(player: true);
        Assert.True(m_race.RunUntil(() => RaceRunner.Session.IsRunning, 12), string.Join("\n", m_race.Problems));
    }
}
