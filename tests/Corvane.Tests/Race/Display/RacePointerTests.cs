using Corvane.Input.Navigation;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>Where the mouse's pointer is in a race, and whether the player sees it.</summary>
public sealed class RacePointerTests : IDisposable
{
    private static readonly Vector2 s_wheel = new(700, 360);

    private readonly RaceRunner m_race = new();

    public RacePointerTests()
    {
        m_race.ConnectDevices();
        m_race.Start(player: true);
        Assert.True(m_race.RunUntil(() => RaceRunner.Session.IsRunning, 20));
    }

    public void Dispose() => m_race.Dispose();

    [Fact]
    public void It_is_seen_while_the_player_is_asked_something_and_not_while_he_races()
    {
        DeviceInput.MoveMouse(s_wheel);
        Assert.False(IsSeenAfter(2));
        Hold(s_wheel);
        DeviceInput.MoveMouse(s_wheel + new Vector2(50, 0));
        Assert.False(IsSeenAfter(2));
        LetGo(s_wheel + new Vector2(60, 0));                                // hands slip
        Assert.False(IsSeenAfter(2));
        m_race.Press(KeyCode.Escape);
        Assert.True(IsSeenAfter(120));
        m_race.Press(KeyCode.Escape);
        Assert.False(IsSeenAfter(2));
        Hold(s_wheel);
        RaceRunner.Session.PlayerFinished(RaceRunner.Session.PlayerIndex, RaceRunner.Session.FixedServerTimeMilliseconds);
        Assert.True(IsSeenAfter(120));
    }

    [Fact]
    public void Whoever_lets_go_of_the_wheel_outside_the_window_has_it_back_where_he_took_the_wheel()
    {
        var outside = new Vector2(-200, 340);
        Hold(s_wheel);
        DeviceInput.MoveMouse(outside);
        m_race.Frames(2);
        Assert.Equal(outside, Engine.Input.MousePosition);                  // and steers on out there
        LetGo(outside);
        Assert.Equal((s_wheel, false), (Engine.Input.MousePosition, IsSeenAfter(2)));

        var edge = new Vector2(1279, 720);
        Hold(s_wheel);
        DeviceInput.MoveMouse(edge);
        m_race.Frames(2);
        LetGo(edge);
        Assert.Equal(edge, Engine.Input.MousePosition);

        Hold(s_wheel);
        DeviceInput.MoveMouse(outside);
        m_race.Frames(2);
        DialogSystem.Instance.ShowPage(DialogPageIdentifier.end_run);
        m_race.Frames(30);
        LetGo(outside);
        Assert.Equal(outside, Engine.Input.MousePosition);                  // it is seen there
    }

    /// <summary>As while the game hangs for a moment.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void So_does_who_pulls_it_out_and_lets_go_within_one_frame(int framesHeld)
    {
        var outside = new Vector2(-200, 340);
        DeviceInput.MouseButton(1, true, s_wheel);
        m_race.Frames(framesHeld);
        DeviceInput.MoveMouse(outside);
        DeviceInput.MouseButton(1, false, outside);
        Assert.Equal((false, s_wheel), (IsSeenAfter(5), Engine.Input.MousePosition));
    }

    [Fact]
    public void Whoever_holds_the_wheel_since_the_race_before_has_it_back_where_this_one_met_it()
    {
        var outside = new Vector2(-200, 340);
        Hold(s_wheel);
        OverlaySystem.Instance.HidePage(OverlayPageIdentifier.race_HUD);
        Assert.True(IsSeenAfter(60));
        OverlaySystem.Instance.ShowPage(OverlayPageIdentifier.race_HUD);
        m_race.Frames(60);
        DeviceInput.MoveMouse(outside);
        m_race.Frames(2);
        LetGo(outside);
        Assert.Equal(s_wheel, Engine.Input.MousePosition);
    }

    private void Hold(Vector2 place)
    {
        DeviceInput.MouseButton(1, true, place);
        m_race.Frames(2);
    }

    private void LetGo(Vector2 place)
    {
        DeviceInput.MouseButton(1, false, place);
        m_race.Frames(2);
    }

    private bool IsSeenAfter(int frames)
    {
        m_race.Frames(frames);
        return QXInputModule.Current!.HardwareCursorVisibility;
    }
}
