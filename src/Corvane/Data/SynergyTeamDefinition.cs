using Tarvo.Enums;
using Record = ClientDataApi.SynergyTeamDefinition;

namespace Corvane.Data;

/// <summary>Drivers that belong together, and what they earn when all of a team do.</summary>
public sealed class SynergyTeamDefinition(Record record) : DataDefinition<SynergyTeam, SynergyTeamDefinition>
{
    public SynergyTeam SynergyTeam => record.SynergyTeam;

    public SynergyFullTeamPerk FullTeamPerk => record.FullTeamPerk;
}
