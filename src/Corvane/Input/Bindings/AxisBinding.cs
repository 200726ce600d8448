namespace Corvane.Input.Bindings;

/// <summary>An axis of a gamepad, by name.</summary>
public sealed class AxisBinding : BaseBinding
{
    public string Axis { get; set; } = "";
}
