using Corvane.Meta.Roster;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>Which driver a card shows, and how much about it.</summary>
public class ViewCharacterDefinitionParameters(Characters character) : ViewParameters
{
    public Characters Character => character;

    /// <summary>The team in which the driver is looked for; 0 for the one in use.</summary>
    public CharacterLoadout Loadout { get; init; }

    /// <summary>How well the driver goes together with others, where that is known already.</summary>
    public CharactersManager.SynergyLevel SynergyLevel { get; init; }

    /// <summary>Whether the card finds out by itself how well the driver goes together with the player's team.</summary>
    public bool ShowSynergy { get; init; }
}
