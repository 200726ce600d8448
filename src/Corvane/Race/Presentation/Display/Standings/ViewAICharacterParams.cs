using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>Which racer a card shows.</summary>
public sealed class ViewAICharacterParams(Character character) : ViewParameters
{
    public Character Character { get; } = character;
}
