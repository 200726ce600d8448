using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>A driver who can join a team, and whom it would replace.</summary>
/// <param name="characterParameters">What the driver's card shows.</param>
/// <param name="assignedCharacters">The cards of the team.</param>
public sealed class ViewSwitchingCharacterParameters(ViewCharacterDefinitionParameters characterParameters, IReadOnlyList<ViewCharacterState> assignedCharacters) : ViewParameters
{
    public ViewCharacterDefinitionParameters CharacterParameters => characterParameters;

    public IReadOnlyList<ViewCharacterState> AssignedCharacters => assignedCharacters;

    /// <summary>The driver who is to leave; 0 while nobody is.</summary>
    public Characters SwitchingCharacter { get; init; }
}
