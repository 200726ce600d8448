namespace Corvane.Input.Bindings;

/// <summary>A key, a mouse button or a gamepad's button.</summary>
public sealed class ButtonBinding : BaseBinding
{
    public KeyCode Key { get; set; }

    public static ButtonBinding Parse(string text) => new() { Key = Enum.Parse<KeyCode>(text) };
}
