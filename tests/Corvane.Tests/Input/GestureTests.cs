using Corvane.Input.Mapping;
using SDL;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>What a finger or the mouse did on the screen, as the game hears it.</summary>
public sealed class GestureTests : IDisposable
{
    private static readonly Vector2 s_start = new(600, 300);

    private readonly InputRig m_rig = new();
    private readonly List<string> m_heard = [];

    public GestureTests()
    {
        ControlMapping.Subscribe(GameInput.Tap, (Vector2 point) => m_heard.Add($"tap {point.X:0},{point.Y:0}"));
        ControlMapping.Subscribe(GameInput.TouchRelease, (Vector2 point) => m_heard.Add("release"));
        ControlMapping.Subscribe(GameInput.CycleNext, value => m_heard.Add("swipe left"), InputTrigger.Down);
        ControlMapping.Subscribe(GameInput.CyclePrevious, value => m_heard.Add("swipe right"), InputTrigger.Down);
    }

    public void Dispose() => m_rig.Dispose();

    [Theory]
    [InlineData(0, 4, "tap 600,300 release")]
    [InlineData(10, 4, "tap 600,300 release")]
    [InlineData(200, 10, "release swipe right")]
    [InlineData(-200, 10, "release swipe left")]
    [InlineData(-200, 90, "release")]
    [InlineData(60, 20, "release swipe right")]
    public void Taps_swipes_and_drags_are_told_apart(float way, int frames, string expected)
    {
        foreach (bool finger in new[] { false, true })
        {
            m_heard.Clear();
            Move(finger, true, s_start);
            for (int i = 1; i <= frames; i++)
            {
                m_rig.Frames(1);
                Move(finger, null, s_start + new Vector2(way * i / frames, 0));
            }
            m_rig.Frames(1);
            Move(finger, false, s_start + new Vector2(way, 0));
            m_rig.Frames(3);
            Assert.Equal(expected, string.Join(' ', m_heard));
            Assert.Equal(finger ? InputType.Touch : InputType.Mouse, ControlMapping.LastInputType);
        }
    }

    private static void Move(bool finger, bool? down, Vector2 place)
    {
        if (finger)
        {
            DeviceInput.Finger(7, down switch { true => SDL_EventType.SDL_EVENT_FINGER_DOWN, false => SDL_EventType.SDL_EVENT_FINGER_UP, _ => SDL_EventType.SDL_EVENT_FINGER_MOTION }, place);
        }
        else if (down is { } pressed)
        {
            DeviceInput.MouseButton(1, pressed, place);
        }
        else
        {
            DeviceInput.MoveMouse(place);
        }
    }
}
