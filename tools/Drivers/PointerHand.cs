using System.Numerics;
using Corvane.Input.Steering;
using Corvane.Race.Presentation;
using Engine;
using SDL;

/// <summary>Pulls the wheel or stick on the screen: with the mouse, whose right button fires, or with the left thumb, while the right one taps the power-up.</summary>
internal sealed class PointerHand(bool isFinger) : Hand
{
    /// <summary>Buttons of the mouse, or thumbs.</summary>
    private const byte Left = 1, Right = 3;

    /// <summary>The middle of the big wheel. Small wheel and stick come to the hand.</summary>
    private static readonly Vector2 s_grip = new(133, 113);

    private Vector2 m_pointer, m_powerUp;
    private bool m_holds;

    /// <summary>Hands pull far in the same time as near, only less exactly.</summary>
    protected override float Speed => isFinger ? 8 : 10;

    public override void LetGo()
    {
        base.LetGo();
        Hold(Left, m_holds = false, m_pointer);
    }

    /// <summary>People pull further than they have to, now more and now less, and do not quite find back to the middle.</summary>
    protected override float Aim(int side) => side == 0 ? Rng.Shared.Range(-0.1f, 0.1f) : side * Rng.Shared.Range(1, 1.6f);

    protected override void Steer(float place)
    {
        if (!m_holds)
        {
            Hold(Left, m_holds = true, m_pointer = s_grip);
            return;
        }
        float reach = ControlSystemManager.Instance!.VisualDisplayArea.Z * Screen.Width / 2;
        m_pointer.X = Math.Clamp(s_grip.X + (place * reach), 0, Screen.Width - 1);
        if (isFinger)
        {
            DeviceInput.Finger(Left, SDL_EventType.SDL_EVENT_FINGER_MOTION, m_pointer);
        }
        else
        {
            DeviceInput.MoveMouse(m_pointer);
        }
    }

    protected override void Fire(bool down)
    {
        if (isFinger && down)
        {
            m_powerUp = ((RectTransform)Scenes.FindComponent<PowerUpButton>()!.Transform).ScreenRect.Centre;
        }
        Hold(Right, down, isFinger ? m_powerUp : m_pointer);
    }

    private void Hold(byte which, bool down, Vector2 place)
    {
        if (isFinger)
        {
            DeviceInput.Finger(which, down ? SDL_EventType.SDL_EVENT_FINGER_DOWN : SDL_EventType.SDL_EVENT_FINGER_UP, place);
        }
        else
        {
            DeviceInput.MouseButton(which, down, place);
        }
    }
}
