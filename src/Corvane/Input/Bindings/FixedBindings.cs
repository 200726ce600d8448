namespace Corvane.Input.Bindings;

/// <summary>The gestures that produce a game input.</summary>
public sealed class FixedBindings : BaseBinding
{
    public FixedBindingFlags Flags { get; set; }

    public bool AnySet => Flags != 0;

    public static FixedBindings Parse(string text) => new() { Flags = Enum.Parse<FixedBindingFlags>(text.Replace(' ', ',')) };

    public bool Has(FixedBindingFlags flag) => (Flags & flag) != 0;

    public void Clear() => Flags = FixedBindingFlags.None;
}
