using ClientDataApi;
using Tarvo.Enums;

namespace Protocol;

/// <summary>Tells whose parts a driver's kart wears.</summary>
public static class KartOwners
{
    /// <summary>The driver whose parts fit: for variants the one that they are a variant of, for others the one whose parts they begin with, mostly themselves.</summary>
    public static Characters KartOwnerOf(this GameDefinitions definitions, Characters driver)
    {
        Characters like = definitions.CharacterCards?.FirstOrDefault(one => one?.Character == driver) is { VariantBase: not 0 } variant ? variant.VariantBase : driver;
        CarPart first = definitions.CharacterInitialCarParts?.FirstOrDefault(part => part?.Character == like)?.CarPart ?? 0;
        return definitions.CarParts?.FirstOrDefault(part => part?.CarPart == first)?.Character ?? like;
    }
}
