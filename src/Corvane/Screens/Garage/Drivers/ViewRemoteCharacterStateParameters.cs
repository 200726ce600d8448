using Corvane.Backend.Player;

namespace Corvane.Screens.Garage;

/// <summary>What somebody else has made of a driver.</summary>
public sealed class ViewRemoteCharacterStateParameters(CharacterState characterState) : ViewCharacterDefinitionParameters(characterState.Type)
{
    public CharacterState CharacterState => characterState;
}
