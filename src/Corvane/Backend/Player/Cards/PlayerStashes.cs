using Tarvo.Enums;
using Record = StateServerApi.PlayerStash;

namespace Corvane.Backend.Player;

/// <summary>All cards that a player holds for something, by their kind.</summary>
internal sealed class PlayerStashes
{
    private readonly Dictionary<GachaCardType, PlayerStash> m_playerStashes = [];

    public PlayerStashes(Record?[]? stashes) => IngestUpdate(stashes, UpdateOperations.Set, reverse: false);

    public PlayerStash this[GachaCardType cardType] => m_playerStashes.GetValueOrDefault(cardType);

    public void IngestUpdate(Record?[]? stashes, UpdateOperations operation, bool reverse)
    {
        foreach (Record stash in stashes?.OfType<Record>() ?? [])
        {
            m_playerStashes[stash.Type] = this[stash.Type].Apply(stash, operation, reverse);
        }
    }

    public Record[] ToRecords() => [.. m_playerStashes.Select(stash => new Record
    {
        Type = stash.Key,
        Level = stash.Value.Level,
        Amount = stash.Value.Amount,
        LevelWhenLastViewedSkills = stash.Value.LevelWhenLastViewedSkills,
    })];
}
