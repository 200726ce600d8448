using Corvane.Data;
using Corvane.Data.Drivers;
using RaceServerAPI;
using Tarvo.Enums;

namespace Corvane.Meta;

/// <summary>Knows which kart parts there are for each driver, and with which ones it starts.</summary>
public static class CarPartsManager
{
    /// <summary>A new list of the parts that a driver starts with; empty for one without any.</summary>
    public static CarPartTypePair[] GetInitialCarPartsForCharacter(Characters character) =>
    [
        .. from part in DataManager.GameDefinitions?.CharacterInitialCarParts ?? []
           where part?.Character == character
           select new CarPartTypePair { CarPartType = part.CarPartType, CarPart = part.CarPart },
    ];

    public static bool CharacterHasCarParts(Characters character) => CarPartDefinition.GetAll().Any(part => part.Character == character);

    /// <summary>The parts on offer for one place of a driver's kart.</summary>
    public static IReadOnlyList<CarPartDefinition> GetVisibleCarParts(Characters character, CarPartType type) =>
        [.. CarPartDefinition.GetAll().Where(part => part.Enabled && part.Character == character && part.CarPartType == type)];

    /// <summary>The name of a part's model.</summary>
    public static string GetCarPartAssetName(CarPart carPart, string? variant) =>
        string.IsNullOrEmpty(variant) ? carPart.GetString() : $"{carPart.GetString()}_{variant}";
}
