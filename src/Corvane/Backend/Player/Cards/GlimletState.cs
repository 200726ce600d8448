using Corvane.Data.Cards;
using Corvane.Data.PowerUps;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Backend.Player;

/// <summary>What a player has made of a power-up. One that does not come as a card has no levels.</summary>
public sealed class GlimletState(PlayerGlimlet record) : StateValueContainer<PlayerGlimlet>, IGatchaCardState
{
    private readonly PlayerStashes m_playerStashes = new(record.Stashes);

    public Glimlet Type { get; } = record.Type;

    /// <summary>How often it was fired, set off, and hit somebody.</summary>
    public int UseCount { get; private set; } = record.Uses;

    public int Activated { get; private set; } = record.Activated;

    public int EffectTriggered { get; private set; } = record.EffectTriggered;

    /// <summary>What the game's data says about the power-up, or null.</summary>
    public GlimletDefinition? GlimletDefinition => GlimletDefinition.Get(Type);

    /// <summary>The power-up's own cards.</summary>
    public PlayerStash Glimlet => GetStash(GachaCardType.Glimlet);

    /// <summary>The player has it from the first level on.</summary>
    public bool IsUnlocked => Glimlet.Level >= 1;

    public bool IsLocked => !IsUnlocked;

    public bool IsMaxLevel => Ladder.IsMaxLevel;

    /// <summary>The player holds the cards for the next level.</summary>
    public bool IsUpgradable => Ladder.IsUpgradable;

    public int CardsRequiredForLevel => Ladder.CardsRequiredForLevel;

    /// <summary>The cards that are missing up to the highest level.</summary>
    public int CardsRequiredForMaxLevel => Ladder.CardsRequiredForMaxLevel;

    public int GetMaxLevel() => Ladder.MaxLevel;

    private CardLadder Ladder => GlimletDefinition is { IsGacha: true } definition ? new(definition.Rarity, GachaInventoryType.Glimlet, Glimlet) : default;

    public PlayerStash GetStash(GachaCardType cardType) => m_playerStashes[cardType];

    public RarityDefinition.RarityGatchaInventoryTypeDefinition? RarityGatchaInventoryTypeDefinition(GachaCardType cardType) => Ladder.Levels;

    public RarityDefinition.RarityCardLevelDefinition? GetRarityCardLevelDefinition(GachaCardType cardType) => Ladder.Step;

    public override void IngestUpdate(PlayerGlimlet record, UpdateOperations operation, bool reverse)
    {
        m_playerStashes.IngestUpdate(record.Stashes, operation, reverse);
        UseCount = operation.Apply(reverse, UseCount, record.Uses, record.UsesIsSet);
        Activated = operation.Apply(reverse, Activated, record.Activated, record.ActivatedIsSet);
        EffectTriggered = operation.Apply(reverse, EffectTriggered, record.EffectTriggered, record.EffectTriggeredIsSet);
    }

    public override PlayerGlimlet ToRecord() =>
        new() { Type = Type, Stashes = m_playerStashes.ToRecords(), Uses = UseCount, Activated = Activated, EffectTriggered = EffectTriggered };
}
