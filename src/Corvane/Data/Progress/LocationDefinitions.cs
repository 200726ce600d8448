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

/// <summary>A kind of place, such as a country.</summary>
public sealed class LocationTypeDefinition(ClientDataApi.LocationTypeDefinition record) : DataDefinition<LocationType, LocationTypeDefinition>
{
    public LocationType LocationType => record.LocationType;

    public int Index => record.Index;
}
