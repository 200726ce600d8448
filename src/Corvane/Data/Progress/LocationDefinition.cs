using Corvane.Localisation;
using Tarvo.Enums;

namespace Corvane.Data.Progress;

/// <summary>Where in the world a player says to be.</summary>
public sealed class LocationDefinition(ClientDataApi.LocationDefinition record) : DataDefinition<Location, LocationDefinition>
{
    public Location Location => record.Location;

    public string Name => StringTable.GetString(record.Label?.Name ?? 0);

    public LocationType LocationType => record.LocationType;
}
