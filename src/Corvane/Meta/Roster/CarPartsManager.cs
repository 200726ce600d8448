using Corvane.Backend.Player;
using Corvane.Backend.Requests;
using Corvane.Data;
using Corvane.Data.Drivers;
using Corvane.Platform.Metrics;
using StateServerApi;
using Tarvo.Enums;
using CarPartTypePair = RaceServerAPI.CarPartTypePair;

namespace Corvane.Meta.Roster;

/// <summary>Knows which kart parts there are for each driver and with which ones it starts, and changes them.</summary>
public static class CarPartsManager
{
    /// <summary>The player has chosen other parts for a driver's kart.</summary>
    public static FastAction<Characters>? OnCharacterCarPartsUpdated { get; set; }

    public static CarPartState GetCarPartState(CarPart carPart) => PlayerStateManager.Instance!.LocalPlayerState.GetCarPartState(carPart);

    /// <summary>A new list of the parts that a driver starts with; empty for one without any.</summary>
    public static CarPartTypePair[] GetInitialCarPartsForCharacter(Characters character) =>
    [
        .. from part in DataManager.GameDefinitions?.CharacterInitialCarParts ?? []
           where part?.Character == CharacterDefinition.Get(character)?.VariantBaseID
           select new CarPartTypePair { CarPartType = part.CarPartType, CarPart = part.CarPart },
    ];

    /// <summary>The chosen parts that fit the driver's kart, and the ones that it starts with where there are none.</summary>
    public static IReadOnlyDictionary<CarPartType, CarPart> CompleteCarParts(Characters character, IReadOnlyDictionary<CarPartType, CarPart> chosen)
    {
        Dictionary<CarPartType, CarPart> parts = GetInitialCarPartsForCharacter(character).ToDictionary(part => part.CarPartType, part => part.CarPart);
        foreach ((CarPartType type, CarPart part) in chosen)
        {
            if (CarPartDefinition.Get(part) is { } definition && definition.Fits(character) && definition.CarPartType == type)
            {
                parts[type] = part;
            }
        }
        return parts;
    }

    public static bool CharacterHasCarParts(Characters character) => CarPartDefinition.GetAll().Any(part => part.Fits(character));

    /// <summary>The parts on offer for one place of a driver's kart.</summary>
    public static IReadOnlyList<CarPartDefinition> GetVisibleCarParts(Characters character, CarPartType type) =>
        [.. CarPartDefinition.GetAll().Where(part => part.Enabled && part.CarPartType == type && part.Fits(character))];

    /// <summary>The name of a part's model.</summary>
    public static string GetCarPartAssetName(CarPart carPart, string? variant) =>
        string.IsNullOrEmpty(variant) ? carPart.GetString() : $"{carPart.GetString()}_{variant}";

    /// <summary>Puts parts on a driver's kart, each into its place. The callback tells whether they are there. What practice lends is not sent.</summary>
    public static void SetSelectedCarParts(Characters character, IReadOnlyDictionary<CarPartType, CarPart> carParts, Action<bool>? callback = null)
    {
        CharacterState state = CharactersManager.GetCharacterState(character);
        if (PracticeLoan.TryLend(state, carParts))
        {
            OnCharacterCarPartsUpdated.Invoke(character);
            callback?.Invoke(true);
            return;
        }
        (CarPartType Type, CarPart Before, CarPart After)[] changes = [.. from part in carParts
                                                                          let before = state.GetSelectedCarPart(part.Key)
                                                                          where before != part.Value
                                                                          select (part.Key, before, part.Value)];
        PlayerRequest.Post(
            Endpoints.CardsSelectCharacterCarParts,
            new SelectCharacterCarPartsRequest
            {
                Character = character,
                CarParts = [.. carParts.Select(part => new StateServerApi.CarPartTypePair { Type = part.Key, Value = part.Value })],
            },
            UpdateTypes.UpdateCharacterCarParts,
            callback,
            () =>
            {
                OnCharacterCarPartsUpdated.Invoke(character);
                Array.ForEach(changes, change => MetricsCollector.CustomisationApplied(MetricsCollector.CarPartsCategory, change.Type.GetString(), change.Before.GetString(), change.After.GetString()));
            });
    }
}
