using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>A driver, and the team in which it is looked at, as it is or as it would be.</summary>
public sealed class ViewCharacterSynergyParameters(Characters characterID, IReadOnlyList<Characters> team) : ViewParameters
{
    public Characters CharacterID => characterID;

    public IReadOnlyList<Characters> Team => team;
}
