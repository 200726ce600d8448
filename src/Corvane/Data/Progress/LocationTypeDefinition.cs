using Tarvo.Enums;

namespace Corvane.Data.Progress;

/// <summary>A kind of place, such as a country.</summary>
public sealed class LocationTypeDefinition(ClientDataApi.LocationTypeDefinition record) : DataDefinition<LocationType, LocationTypeDefinition>
{
    public LocationType LocationType => record.LocationType;

    public int Index => record.Index;
}
