using Corvane.Data.Drivers;
using Corvane.Data.PowerUps;
using Corvane.Data.Profile;
using Tarvo.Enums;

namespace Corvane.Meta.Economy;

/// <summary>Cards of one kind, or an amount of a resource, that the player got.</summary>
/// <param name="GatchaCardType">What kind of thing it is.</param>
/// <param name="Target">Whom or what it is for, as its kind counts.</param>
/// <param name="AmountDelta">How much of it came.</param>
/// <param name="Source">Where it came from.</param>
public readonly record struct GatchaCardDelta(GachaCardType GatchaCardType, int Target, int AmountDelta, int Source)
{
    public Rarities Rarity => GatchaCardType switch
    {
        GachaCardType.Glimlet => GlimletDefinition.Get((Glimlet)Target)?.Rarity ?? Rarities.Common,
        GachaCardType.CharacterSpeed or GachaCardType.CharacterPower or GachaCardType.CharacterTechnique =>
            CharacterDefinition.Get((Characters)Target)?.Rarity(GatchaCardType) ?? Rarities.Common,
        GachaCardType.CarPart => CarPartDefinition.Get((CarPart)Target)?.Rarity ?? Rarities.Common,
        _ when IsProfileItem => ProfileItemDefinition.Get((ProfileItem)Target).Rarity,
        _ => Rarities.Common,
    };

    /// <summary>What it is called in statistics, whatever the player's language.</summary>
    public string Name => GatchaCardType switch
    {
        GachaCardType.Glimlet => ((Glimlet)Target).GetString(),
        GachaCardType.CharacterSpeed or GachaCardType.CharacterPower or GachaCardType.CharacterTechnique => ((Characters)Target).GetString(),
        GachaCardType.CarPart => ((CarPart)Target).GetString(),
        _ when IsProfileItem => ((ProfileItem)Target).GetString(),
        _ => GatchaCardType.GetString(),
    };

    /// <summary>A closer kind of it, for statistics too.</summary>
    public string Type => GatchaCardType switch
    {
        GachaCardType.CarPart => CarPartDefinition.Get((CarPart)Target)?.CarPartType.GetString() ?? "",
        _ when IsProfileItem => ProfileItemDefinition.GetProfileItemType((ProfileItem)Target).GetString(),
        _ => Name,
    };

    /// <summary>Whether this game can show it. A newer server may give what an older game does not know.</summary>
    public bool IsKnown => GatchaCardType switch
    {
        GachaCardType.Glimlet => GlimletDefinition.Get((Glimlet)Target) is not null,
        GachaCardType.CharacterSpeed or GachaCardType.CharacterPower or GachaCardType.CharacterTechnique => CharacterDefinition.Get((Characters)Target) is not null,
        GachaCardType.CarPart => CarPartDefinition.Get((CarPart)Target) is not null,
        _ => !IsProfileItem || ProfileItemDefinition.IsKnown((ProfileItem)Target),
    };

    /// <summary>It dresses the player's banner.</summary>
    public bool IsProfileItem => GatchaCardType is GachaCardType.ProfilePattern or GachaCardType.ProfileTitle or GachaCardType.ProfileFrame
        or GachaCardType.ProfileBadge or GachaCardType.ProfileColour;
}
