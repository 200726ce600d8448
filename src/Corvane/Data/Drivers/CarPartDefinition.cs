using System.Reflection;
using Corvane.Localisation;
using Tarvo.Enums;
using CharacterUpgradeData = ClientDataApi.CharacterUpgradeData;
using Record = ClientDataApi.CarPartDefinition;

namespace Corvane.Data.Drivers;

/// <summary>A part of a driver's kart: its share of the handling, and how it is shown.</summary>
public sealed class CarPartDefinition(Record record) : DataDefinition<CarPart, CarPartDefinition>
{
    /// <summary>The shares of the handling, which parts and cards name alike.</summary>
    private static readonly (PropertyInfo Of, PropertyInfo To)[] s_shares =
    [
        .. from share in typeof(CharacterUpgradeData).GetProperties()
           where share.PropertyType == typeof(float)
           select (typeof(Record).GetProperty(share.Name)!, share),
    ];

    public CarPart CarPart => record.CarPart;

    public CarPartType CarPartType => record.CarPartType;

    /// <summary>The driver whose kart it fits.</summary>
    public Characters Character => record.Character;

    /// <summary>Whether it fits a driver's kart. Some drivers wear the parts of another one.</summary>
    public bool Fits(Characters driver) => CharacterDefinition.Get(driver)?.KartOwnerID == Character;

    public Rarities Rarity => record.Rarity;

    public string Name => StringTable.GetString(record.Label?.Name ?? 0);

    public Sprite? IconSprite => record.Image?.Icon.Asset<Sprite>();

    /// <summary>Whether it is on offer.</summary>
    public bool Enabled => record.Enabled;

    public CarPartCategory CarPartCategory => record.CarPartCategory;

    public bool IsGold => record.IsGold;

    /// <summary>What it adds to the handling, in the form in which a driver's cards do.</summary>
    public CharacterUpgradeData Handling { get; } = HandlingOf(record);

    /// <summary>The two figures that the garage shows for a kind of card.</summary>
    public (int First, int Second) GetDisplayedStatValues(GachaCardType type) => type switch
    {
        GachaCardType.CharacterSpeed => (record.DisplayedSpeed1, record.DisplayedSpeed2),
        GachaCardType.CharacterTechnique => (record.DisplayedTechnique1, record.DisplayedTechnique2),
        GachaCardType.CharacterPower => (record.DisplayedPower1, record.DisplayedPower2),
        _ => throw new ArgumentOutOfRangeException(nameof(type)),
    };

    private static CharacterUpgradeData HandlingOf(Record record)
    {
        var handling = new CharacterUpgradeData();
        foreach ((PropertyInfo of, PropertyInfo to) in s_shares)
        {
            to.SetValue(handling, of.GetValue(record));
        }
        return handling;
    }
}
