using Corvane.Data.Cards;
using Corvane.Data.Profile;
using Tarvo.Enums;
using Record = StateServerApi.ProfileItemState;

namespace Corvane.Backend.Player;

/// <summary>What a player has of something that dresses the banner, whatever its kind.</summary>
public sealed class ProfileItemState(Record record) : StateValueContainer<Record>, IGatchaCardState
{
    private readonly PlayerStashes m_playerStashes = new(record.Stashes);

    public ProfileItem Type { get; } = record.Type;

    /// <summary>What the game's data says about the item. One that it does not hold is an error.</summary>
    public IProfileItemDefinition ProfileItemDefinition => Data.Profile.ProfileItemDefinition.Get(Type);

    /// <summary>The item's own cards.</summary>
    public PlayerStash ProfileItem => GetStash(ProfileItemDefinition.GachaCardType);

    private CardLadder Ladder => new(ProfileItemDefinition.Rarity, ProfileItemDefinition.GachaInventoryType, ProfileItem);

    /// <summary>The player has not brought it to a level yet.</summary>
    public bool IsLocked(int level = 1) => ProfileItem.Level < level;

    public PlayerStash GetStash(GachaCardType cardType) => m_playerStashes[cardType];

    public RarityDefinition.RarityGatchaInventoryTypeDefinition? RarityGatchaInventoryTypeDefinition(GachaCardType cardType) => Ladder.Levels;

    public RarityDefinition.RarityCardLevelDefinition? GetRarityCardLevelDefinition(GachaCardType cardType) => Ladder.Step;

    public override void IngestUpdate(Record record, UpdateOperations operation, bool reverse) => m_playerStashes.IngestUpdate(record.Stashes, operation, reverse);

    public override Record ToRecord() => new() { Type = Type, Stashes = m_playerStashes.ToRecords() };
}
