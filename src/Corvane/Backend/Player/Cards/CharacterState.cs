using Corvane.Data.Cards;
using Corvane.Data.Drivers;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Backend.Player;

/// <summary>What a player has made of a driver: the levels of its cards, its rank, and the parts of its kart.</summary>
public sealed class CharacterState : StateValueContainer<PlayerCharacter>, IGatchaCardState
{
    private readonly PlayerStashes m_playerStashes;
    private readonly Dictionary<CarPartType, CarPart> m_carParts = [];

    public CharacterState(PlayerCharacter record)
    {
        (Type, UseCount, WinCount) = (record.Type, record.Uses, record.Wins);
        m_playerStashes = new PlayerStashes(record.Stashes);
        Rank = new CharacterRank(record.Rank?.Level ?? 0, record.Rank?.Xp ?? 0);
        TakeCarParts(record);
    }

    public Characters Type { get; }

    /// <summary>The races that the driver took part in, and those that it won.</summary>
    public int UseCount { get; private set; }

    public int WinCount { get; private set; }

    public CharacterRank Rank { get; private set; }

    /// <summary>The part that the player chose for each place, or those that practice lends.</summary>
    public IReadOnlyDictionary<CarPartType, CarPart> CarParts => LentCarParts ?? m_carParts;

    /// <summary>Parts that the kart wears in practice alone; null for the player's own. They are never kept.</summary>
    public IReadOnlyDictionary<CarPartType, CarPart>? LentCarParts { get; set; }

    /// <summary>What the game's data says about the driver, or null.</summary>
    public CharacterDefinition? CharacterDefinition => CharacterDefinition.Get(Type);

    public PlayerStash Speed => GetStash(GachaCardType.CharacterSpeed);

    public PlayerStash Power => GetStash(GachaCardType.CharacterPower);

    public PlayerStash Technique => GetStash(GachaCardType.CharacterTechnique);

    /// <summary>The player has not won the driver yet.</summary>
    public bool IsLocked => Speed.Level == 0;

    /// <summary>Every kind of the driver's cards is at its highest level.</summary>
    public bool FullyMaxed => IsMaxLevel(GachaCardType.CharacterPower) && IsMaxLevel(GachaCardType.CharacterSpeed) && IsMaxLevel(GachaCardType.CharacterTechnique);

    public bool IsMaxRank => GetCharacterRankDefinition(Rank.Level + 1) is null;

    /// <summary>The experience suffices for the next rank.</summary>
    public bool IsRankable => GetCharacterRankDefinition(Rank.Level + 1) is { } next && Rank.XP >= next.RankXPRequired;

    public PlayerStash GetStash(GachaCardType cardType) => m_playerStashes[cardType];

    /// <summary>The part in one place of the kart; 0 when the player chose none.</summary>
    public CarPart GetSelectedCarPart(CarPartType type) => m_carParts.GetValueOrDefault(type);

    public RarityDefinition.RarityGatchaInventoryTypeDefinition? RarityGatchaInventoryTypeDefinition(GachaCardType cardType) => Ladder(cardType).Levels;

    public RarityDefinition.RarityCardLevelDefinition? GetRarityCardLevelDefinition(GachaCardType cardType) => Ladder(cardType).Step;

    public bool IsMaxLevel(GachaCardType cardType) => Ladder(cardType).IsMaxLevel;

    /// <summary>Whether so many more cards would lead to the highest level.</summary>
    public bool IsMaxLevel(GachaCardType cardType, int currentAmount) => currentAmount >= CardsRequiredForMaxLevel(cardType);

    /// <summary>The player holds the cards for the next level.</summary>
    public bool IsUpgradable(GachaCardType cardType) => Ladder(cardType).IsUpgradable;

    public int GetMaxLevel(GachaCardType cardType) => Ladder(cardType).MaxLevel;

    public int CardsRequiredForLevel(GachaCardType cardType) => Ladder(cardType).CardsRequiredForLevel;

    /// <summary>The cards that are missing up to the highest level.</summary>
    public int CardsRequiredForMaxLevel(GachaCardType cardType) => Ladder(cardType).CardsRequiredForMaxLevel;

    public int GetTotalRankCount() => CharacterDefinition?.CharacterRankDefinitions.Count ?? 0;

    /// <summary>A rank of the driver, or null.</summary>
    public CharacterRankDefinition? GetCharacterRankDefinition(int level) => CharacterDefinition?.CharacterRankDefinitions.GetValueOrDefault(level);

    /// <summary>
    /// Carries experience over to the ranks that it leads to: up while it suffices, down while it is missing. Gives the rank that is reached,
    /// or null for a rank that the driver does not have.
    /// </summary>
    public CharacterRankDefinition? GetCharacterRankDefinition(ref int level, ref int xp, int maxLevelOffset = int.MaxValue)
    {
        CharacterRankDefinition? rank = GetCharacterRankDefinition(level);
        int direction = xp > 0 ? 1 : -1;
        for (int steps = 0; rank is not null && steps < maxLevelOffset && GetCharacterRankDefinition(level + direction) is { } next; steps++)
        {
            if (direction > 0 && xp < next.RankXPRequired)
            {
                break;
            }
            xp -= direction > 0 ? next.RankXPRequired : -rank.RankXPRequired;
            level += direction;
            rank = next;
            if (direction < 0 && xp > 0)
            {
                break;
            }
        }
        return rank;
    }

    public override void IngestUpdate(PlayerCharacter record, UpdateOperations operation, bool reverse)
    {
        m_playerStashes.IngestUpdate(record.Stashes, operation, reverse);
        UseCount = operation.Apply(reverse, UseCount, record.Uses, record.UsesIsSet);
        WinCount = operation.Apply(reverse, WinCount, record.Wins, record.WinsIsSet);
        Rank = Rank.Apply(record.Rank, operation, reverse);
        if (operation.Sets(reverse))
        {
            TakeCarParts(record);
        }
    }

    public override PlayerCharacter ToRecord() => new()
    {
        Type = Type,
        Stashes = m_playerStashes.ToRecords(),
        Uses = UseCount,
        Wins = WinCount,
        Rank = new StateServerApi.CharacterRank { Level = Rank.Level, Xp = Rank.XP },
        CarParts = [.. m_carParts.Select(part => new CarPartTypePair { Type = part.Key, Value = part.Value })],
    };

    private CardLadder Ladder(GachaCardType cardType) => new(CharacterDefinition?.Rarity(cardType), GachaInventoryType.Character, GetStash(cardType));

    private void TakeCarParts(PlayerCharacter record)
    {
        foreach (CarPartTypePair part in record.CarParts?.OfType<CarPartTypePair>() ?? [])
        {
            m_carParts[part.Type] = part.Value;
        }
    }
}
