using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>Which driver a card shows.</summary>
public sealed class ViewCharacterDefinitionParameters(Characters character) : ViewParameters
{
    public Characters Character { get; } = character;
}
