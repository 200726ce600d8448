using Corvane.Data.Drivers;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Garage;

/// <summary>A synergy team, and the driver beside whom its other members are shown.</summary>
public sealed class ViewSynergyTeamParameters(CharacterDefinition baseCharacterDefinition, SynergyTeamDefinition synergyTeamDefinition) : ViewParameters
{
    public CharacterDefinition BaseCharacterDefinition => baseCharacterDefinition;

    public SynergyTeamDefinition SynergyTeamDefinition => synergyTeamDefinition;
}
