using Corvane.Input.Processors;

namespace Corvane.Input.Bindings;

/// <summary>A swipe in one direction.</summary>
public sealed class SwipeBinding : BaseBinding
{
    public InputSwipe.Direction Direction { get; set; }

    public SwipeScreenZone ScreenZone { get; set; }

    /// <summary>For a custom zone: its left and lower edge, width and height as shares of the screen.</summary>
    public Vector4 CustomActivationZone { get; set; } = new(0, 0, 1, 1);

    public bool ValidSwipePosition(Vector2 point)
    {
        float x = point.X / Screen.Width, y = point.Y / Screen.Height;
        Vector4 zone = CustomActivationZone;
        return ScreenZone switch
        {
            SwipeScreenZone.Custom => zone.X <= x && x < zone.X + zone.Z && zone.Y <= y && y < zone.Y + zone.W,
            SwipeScreenZone.Left => x <= 0.5f,
            SwipeScreenZone.Right => x > 0.5f,
            _ => true,
        };
    }
}
