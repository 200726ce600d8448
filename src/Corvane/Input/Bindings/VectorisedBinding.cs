namespace Corvane.Input.Bindings;

/// <summary>The game inputs that together make a direction.</summary>
public sealed class VectorisedBinding : BaseBinding
{
    public List<Tarvo.Enums.GameInput> XComponents { get; set; } = [];

    public List<Tarvo.Enums.GameInput> YComponents { get; set; } = [];

    public List<Tarvo.Enums.GameInput> ZComponents { get; set; } = [];
}
