using Corvane.Localisation;
using Tarvo.Enums;

namespace Corvane.Data.Drivers;

/// <summary>Drivers who are better together, and what a full team of them earns.</summary>
public sealed class SynergyTeamDefinition(ClientDataApi.SynergyTeamDefinition record) : DataDefinition<SynergyTeam, SynergyTeamDefinition>
{
    public SynergyTeam SynergyTeam => record.SynergyTeam;

    public SynergyFullTeamPerk FullTeamPerk => record.FullTeamPerk;

    public string TeamName => StringTable.GetString(record.Label?.Name ?? 0);

    public string TeamPerkName => StringTable.GetString(record.Label?.FullName ?? 0);

    public string TeamPerkDescription => StringTable.GetString(record.Label?.Description ?? 0);

    /// <summary>The name of a sprite.</summary>
    public string BackgroundImage => record.Image?.Background ?? "";

    /// <summary>The same. Servers from before each perk had a sign name none: their teams keep the one for all.</summary>
    public string TeamPerkIcon => record.Image?.Icon ?? "icon_team";
}
