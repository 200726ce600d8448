using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>Which power-up a card shows.</summary>
public sealed class ViewGlimletDefinitionParameters(Glimlet glimlet) : ViewParameters
{
    public Glimlet Glimlet { get; } = glimlet;
}
