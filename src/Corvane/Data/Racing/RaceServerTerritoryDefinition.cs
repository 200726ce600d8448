using Record = ClientDataApi.RaceServerTerritoryDefinition;

namespace Corvane.Data.Racing;

/// <summary>A part of the world with race servers of its own.</summary>
public sealed class RaceServerTerritoryDefinition(Record record) : DataDefinition<int, RaceServerTerritoryDefinition>
{
    public int TerritoryIndex => record.TerritoryIndex;

    /// <summary>The host that answers pings from there.</summary>
    public string PingUrl => record.PingUrl ?? "";
}
