using Corvane.Data.Cards;
using Tarvo.Enums;

namespace Corvane.Data.Rewards;

/// <summary>Whole drivers. Some are put together of their three cards.</summary>
public sealed record CharacterChange(Characters Character, int Delta, bool MadeOfSubParts = false);

public sealed record GlimletChange(Glimlet Glimlet, Rarities Rarity, int Delta);

public sealed record CarPartChange(CarPart CarPart, Rarities Rarity, int Delta);

/// <summary>Kart parts that are drawn by lot.</summary>
public sealed record RandomCarPartChange(int Delta, bool IsGold);

public sealed record ProfileItemChange(ProfileItem ProfileItem, Rarities Rarity, int Delta);

/// <summary>Cards that make a driver better.</summary>
public abstract record CharacterCardChange(TuneUpCard TuneUpCardType, Characters Character, int Delta);

/// <summary>Such cards from a bundle.</summary>
public sealed record StoreBundleCharacterCardChange(Characters Character, StoreBundleCategory BundleCategory, int Delta) : CharacterCardChange(
    BundleCategory switch
    {
        StoreBundleCategory.CharacterSpeed => TuneUpCard.Speed,
        StoreBundleCategory.CharacterTechnique => TuneUpCard.Technique,
        StoreBundleCategory.CharacterPower => TuneUpCard.Power,
        _ => 0,
    }, Character, Delta);

/// <summary>Such cards from a chest.</summary>
public sealed record GatchaCharacterCardChange(GachaCard CharacterCard, Characters Character, GachaDrawType Drawype, Rarities Rarity, int Delta) : CharacterCardChange(
    (Drawype == GachaDrawType.Character ? GatchaCardDefinition.Get(CharacterCard)?.GatchaCardType : RewardUtilities.MapDrawTypeToGatchaType(Drawype)) switch
    {
        GachaCardType.CharacterSpeed => TuneUpCard.Speed,
        GachaCardType.CharacterTechnique => TuneUpCard.Technique,
        GachaCardType.CharacterPower => TuneUpCard.Power,
        _ => 0,
    }, Character, Delta);

/// <summary>All that buying a bundle changes: the price as a loss, and what is in it.</summary>
public sealed class StoreBundleResourceChange
{
    public Dictionary<Tarvo.Enums.Resources, int> Changes { get; } = [];

    public List<CharacterChange> Characters { get; } = [];

    public List<CharacterCardChange> CharacterCards { get; } = [];

    public List<GlimletChange> Glimlets { get; } = [];

    public List<CarPartChange> CarParts { get; } = [];

    public List<RandomCarPartChange> RandomCarParts { get; } = [];

    public List<ProfileItemChange> ProfileItems { get; } = [];

    public List<ProfileItemChange> ProfileBadges { get; } = [];

    public List<ProfileItemChange> ProfileTitles { get; } = [];

    public ChestType Chest { get; set; }
}
