using Corvane.Data.Cards;
using Corvane.Data.Drivers;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Backend.Player;

/// <summary>What a player has made of a kart part.</summary>
public sealed class CarPartState(PlayerCarPart record) : StateValueContainer<PlayerCarPart>, IGatchaCardState
{
    private readonly PlayerStashes m_playerStashes = new(record.Stashes);

    public CarPart Type { get; } = record.Type;

    /// <summary>What the game's data says about the part, or null.</summary>
    public CarPartDefinition? CarPartDefinition => CarPartDefinition.Get(Type);

    /// <summary>The part's own cards.</summary>
    public PlayerStash CarPart => GetStash(GachaCardType.CarPart);

    /// <summary>The player has not won the part yet.</summary>
    public bool IsLocked => CarPart.Level == 0;

    private CardLadder Ladder => new(CarPartDefinition?.Rarity, GachaInventoryType.CarPart, CarPart);

    public PlayerStash GetStash(GachaCardType cardType) => m_playerStashes[cardType];

    public RarityDefinition.RarityGatchaInventoryTypeDefinition? RarityGatchaInventoryTypeDefinition(GachaCardType cardType) => Ladder.Levels;

    public RarityDefinition.RarityCardLevelDefinition? GetRarityCardLevelDefinition(GachaCardType cardType) => Ladder.Step;

    public override void IngestUpdate(PlayerCarPart record, UpdateOperations operation, bool reverse) => m_playerStashes.IngestUpdate(record.Stashes, operation, reverse);

    public override PlayerCarPart ToRecord() => new() { Type = Type, Stashes = m_playerStashes.ToRecords() };
}
