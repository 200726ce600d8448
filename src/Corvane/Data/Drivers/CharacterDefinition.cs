using Corvane.Data.Cards;
using Corvane.Localisation;
using Protocol;
using Tarvo.Enums;
using CharacterUpgradeData = ClientDataApi.CharacterUpgradeData;
using Record = ClientDataApi.CharacterDefinition;

namespace Corvane.Data.Drivers;

/// <summary>A driver: who it is, how it drives, what its cards bring to its kart, and how it is shown.</summary>
public sealed class CharacterDefinition : DataDefinition<Characters, CharacterDefinition>
{
    private readonly Dictionary<GachaCardType, CharacterUpgradeData> m_upgrades = [];
    private readonly Dictionary<GachaCardType, CharacterUpgradeData> m_boostedUpgrades = [];
    private CharacterProfile? m_overriddenProfile;
    private Characters? m_kartOwner;

    public CharacterDefinition(Record record)
    {
        Record = record;
        foreach (ClientDataApi.CharacterUpgrades? upgrade in record.UpgradeData ?? [])
        {
            if (upgrade?.Data is [{ } first, ..] && upgrade.Type != 0)
            {
                m_upgrades[upgrade.Type] = first;
                m_boostedUpgrades[upgrade.Type] = upgrade.BoostedData ?? first;
            }
        }
        foreach (ClientDataApi.CharacterRankDefinition rank in record.CharacterRanks?.OfType<ClientDataApi.CharacterRankDefinition>() ?? [])
        {
            CharacterRankDefinitions[rank.Rank] = new CharacterRankDefinition(rank);
        }
    }

    public Record Record { get; }

    public Characters CharacterID => Record.Character;

    /// <summary>The part of asset names that stands for the driver.</summary>
    public string Tag => Record.Tag ?? "";

    /// <summary>Whether the driver is on offer.</summary>
    public bool VisibleToPlayer => Record.Enabled;

    public int GetSortOrder => Record.SortOrder;

    public float Mass => Record.Mass;

    /// <summary>The way of driving; a mode of the race may override it for a while.</summary>
    public CharacterProfile CharacterProfile => m_overriddenProfile ?? Record.CharacterProfile;

    /// <summary>How the driver's own way of driving is shown, or null when the data does not tell.</summary>
    public CharacterProfileDefinition? ProfileDefinition => CharacterProfileDefinition.Get(Record.CharacterProfile);

    public Strings NameStringID => Record.Label?.Name ?? 0;

    public string Name => StringTable.GetString(NameStringID);

    public Strings FullNameStringID => Record.Label?.FullName ?? 0;

    public Strings DescriptionStringID => Record.Label?.Description ?? 0;

    /// <summary>What the player reads while the driver is locked and its cards say nothing.</summary>
    public Strings UnlockRequirementID => Record.Label?.UnlockRequirement ?? 0;

    /// <summary>What opens the driver to a player who has not got it.</summary>
    public string LockedDescription =>
        GatchaCardUtils.GetGatchaCardFlagMappingDefinition(GachaCardType.CharacterSpeed, (int)CharacterID)?.LockedDescription ?? StringTable.GetString(UnlockRequirementID);

    public string FullName => StringTable.GetString(FullNameStringID);

    public string Description => StringTable.GetString(DescriptionStringID);

    public string ProfileTypeName => StringTable.GetString(ProfileDefinition?.NameStringID ?? 0);

    public Sprite? MainImageSprite => Record.Image?.Main.Asset<Sprite>();

    public Sprite? CroppedMainImageSprite => Record.Image?.CroppedMain.Asset<Sprite>();

    public Sprite? ThumbImageSprite => Record.Image?.Icon.Asset<Sprite>();

    public Sprite? SecondaryImageSprite => Record.Image?.SecondaryIcon.Asset<Sprite>();

    public Sprite? RaceIconImageSprite => Record.Image?.RaceIcon.Asset<Sprite>();

    public Sprite? MenuIconImageSprite => Record.Image?.Menu.Asset<Sprite>();

    public Sprite? AttackIconImageSprite => Record.Image?.AttackIcon.Asset<Sprite>();

    public Sprite? DriversImageSprite => Record.Image?.Singular.Asset<Sprite>();

    /// <summary>What the driver calls when it takes over the kart.</summary>
    public AudioClip? SwitchedInAudioClipENG => Record.SwitchedInAudioClipENG.Asset<AudioClip>();

    /// <summary>The driver that this one is a variant of; itself when it is none.</summary>
    public Characters VariantBaseID => Record.VariantBase == 0 ? CharacterID : Record.VariantBase;

    public bool IsCharacterVariant => VariantBaseID != CharacterID;

    /// <summary>The driver whose kart parts this one wears; itself for most.</summary>
    public Characters KartOwnerID => m_kartOwner ??= DataManager.GameDefinitions?.KartOwnerOf(CharacterID) ?? VariantBaseID;

    public IReadOnlyList<Characters> Variants => Record.Variants ?? [];

    public bool HasCharacterVariants => Variants.Count > 0;

    /// <summary>Whether one of the variants is on offer.</summary>
    public bool HasVisibleVariants => Variants.Any(variant => Get(variant)?.VisibleToPlayer == true);

    /// <summary>The synergy teams that the driver belongs to.</summary>
    public IReadOnlyList<SynergyTeam> SynergyTeams => Record.SynergyTeams ?? (Record.SynergyTeam == 0 ? [] : [Record.SynergyTeam]);

    /// <summary>The steps of the rank ladder by their number.</summary>
    public Dictionary<int, CharacterRankDefinition> CharacterRankDefinitions { get; } = [];

    /// <summary>A driver of somebody else; the first one of all in place of one that only newer versions know.</summary>
    public static CharacterDefinition? GetOrFirst(Characters driver) => Get(driver) ?? GetAll().FirstOrDefault();

    /// <summary>What one kind of card brings, or null; more for a driver among its synergy team.</summary>
    public CharacterUpgradeData? GetUpgradeData(GachaCardType type, bool boosted = false) => (boosted ? m_boostedUpgrades : m_upgrades).GetValueOrDefault(type);

    /// <summary>The most that a kind of card can show, which is what it shows among the synergy team.</summary>
    public int GetMaximumTuneUpStat(GachaCardType type) =>
        m_boostedUpgrades.TryGetValue(type, out CharacterUpgradeData? data) ? data.DisplayedStat1 + data.DisplayedStat2 : 0;

    /// <summary>The experience that leads to a rank; 0 when there is no such rank.</summary>
    public int GetRankXPRequired(int rank) => CharacterRankDefinitions.GetValueOrDefault(rank)?.RankXPRequired ?? 0;

    /// <summary>The rarity of one of the driver's cards.</summary>
    public Rarities Rarity(GachaCardType cardType) => cardType switch
    {
        GachaCardType.CharacterSpeed => Record.SpeedRarity,
        GachaCardType.CharacterPower => Record.PowerRarity,
        GachaCardType.CharacterTechnique => Record.TechniqueRarity,
        _ => throw new ArgumentOutOfRangeException(nameof(cardType)),
    };

    public Rarities Rarity(TuneUpCard cardType) => cardType switch
    {
        TuneUpCard.Speed => Record.SpeedRarity,
        TuneUpCard.Power => Record.PowerRarity,
        TuneUpCard.Technique => Record.TechniqueRarity,
        _ => throw new ArgumentOutOfRangeException(nameof(cardType)),
    };

    /// <summary>Lets the driver drive in another way until it is called with null.</summary>
    public void OverrideProfile(CharacterProfile? profile) => m_overriddenProfile = profile;
}
