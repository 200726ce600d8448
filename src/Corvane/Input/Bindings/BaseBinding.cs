using System.Text.Json.Serialization;

namespace Corvane.Input;

/// <summary>One way to produce a game input, and what its value passes through.</summary>
public abstract class BaseBinding
{
    /// <summary>The modifiers that the value passes through, in their order.</summary>
    [JsonIgnore]
    public List<InputModifier> Modifiers { get; set; } = [];

    /// <summary>The names under which the modifiers are saved.</summary>
    public List<string> ModifierNames { get; set; } = [];

    public void SaveModifierName() => ModifierNames = [.. Modifiers.Where(EngineObject.IsAlive).Select(modifier => modifier.Name)];

    /// <summary>Finds the modifiers again by their names; a name that is gone drops out.</summary>
    public void LoadModifierByName(IEnumerable<InputModifier> allModifiers) =>
        Modifiers = [.. allModifiers.Where(modifier => ModifierNames.Contains(modifier.Name))];
}

/// <summary>A key, a mouse button or a gamepad's button.</summary>
public sealed class ButtonBinding : BaseBinding
{
    public KeyCode Key { get; set; }

    public static ButtonBinding Parse(string text) => new() { Key = Enum.Parse<KeyCode>(text) };
}

/// <summary>An axis of a gamepad, by name.</summary>
public sealed class AxisBinding : BaseBinding
{
    public string Axis { get; set; } = "";
}

/// <summary>Which part of the screen a swipe must begin in.</summary>
public enum SwipeScreenZone
{
    None = 0,
    Custom = -92066078,
    Left = -1290930909,
    Right = -1134475173,
}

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

/// <summary>The game inputs that together make a direction.</summary>
public sealed class VectorisedBinding : BaseBinding
{
    public List<Tarvo.Enums.GameInput> XComponents { get; set; } = [];

    public List<Tarvo.Enums.GameInput> YComponents { get; set; } = [];

    public List<Tarvo.Enums.GameInput> ZComponents { get; set; } = [];
}

/// <summary>Gestures of fingers and pointer that a game input may be bound to.</summary>
[Flags]
public enum FixedBindingFlags
{
    None = 0,
    BindToPointer = 1,
    BindToScrollWheel = 2,
    BindToTap = 4,
    BindToDoubleTap = 8,
    BindToTouch = 16,
    BindToTouchRelease = 32,
    BindToMultiTouch = 64,
    BindToMultiTouchRelease = 128,
    BindToHold = 256,
    BindToHoldPressure = 512,
}

/// <summary>The gestures that produce a game input.</summary>
public sealed class FixedBindings : BaseBinding
{
    public FixedBindingFlags Flags { get; set; }

    public bool AnySet => Flags != 0;

    public static FixedBindings Parse(string text) => new() { Flags = Enum.Parse<FixedBindingFlags>(text.Replace(' ', ',')) };

    public bool Has(FixedBindingFlags flag) => (Flags & flag) != 0;

    public void Clear() => Flags = FixedBindingFlags.None;
}
