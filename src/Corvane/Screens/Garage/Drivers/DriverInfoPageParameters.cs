using Corvane.Meta.Roster;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>The driver whose details are shown.</summary>
public sealed class DriverInfoPageParameters(Characters characterID) : GuiPageParameters
{
    public Characters CharacterID { get; set; } = characterID;

    /// <summary>How well the driver goes together with the team that the player was looking at; null for the team in use.</summary>
    public CharactersManager.SynergyLevel? SynergyLevel { get; init; }
}
