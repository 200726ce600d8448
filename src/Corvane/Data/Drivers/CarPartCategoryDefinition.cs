using Corvane.Localisation;
using Tarvo.Enums;

namespace Corvane.Data.Drivers;

/// <summary>A grade of kart parts.</summary>
public sealed class CarPartCategoryDefinition(ClientDataApi.CarPartCategoryDefinition record) : DataDefinition<CarPartCategory, CarPartCategoryDefinition>
{
    public CarPartCategory CarPartCategory => record.CarPartCategory;

    public string Name => StringTable.GetString(record.Label?.Name ?? 0);
}
