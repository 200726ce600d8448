using Corvane.Data;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Backend.Player;

/// <summary>The cards of one kind that a player holds for something, and the level that they brought it to.</summary>
public readonly record struct PlayerStash(int Level, int Amount)
{
    /// <summary>Sorts the stashes of a record by the kind of card.</summary>
    internal static Dictionary<GachaCardType, PlayerStash> Read(StateServerApi.PlayerStash?[]? stashes)
    {
        Dictionary<GachaCardType, PlayerStash> read = [];
        foreach (StateServerApi.PlayerStash stash in stashes?.OfType<StateServerApi.PlayerStash>() ?? [])
        {
            read[stash.Type] = new PlayerStash(stash.Level, stash.Amount);
        }
        return read;
    }
}

/// <summary>What a player has made of a driver: the levels of its cards, its rank, and the parts of its kart.</summary>
public sealed class CharacterState(PlayerCharacter record)
{
    private readonly Dictionary<GachaCardType, PlayerStash> m_playerStashes = PlayerStash.Read(record.Stashes);

    public Characters Type => record.Type;

    public CharacterDefinition? CharacterDefinition => CharacterDefinition.Get(Type);

    public PlayerStash Speed => GetStash(GachaCardType.CharacterSpeed);

    public PlayerStash Power => GetStash(GachaCardType.CharacterPower);

    public PlayerStash Technique => GetStash(GachaCardType.CharacterTechnique);

    public CharacterRank Rank { get; } = record.Rank ?? new CharacterRank();

    /// <summary>The part that the player chose for each place.</summary>
    public Dictionary<CarPartType, CarPart> CarParts { get; } =
        record.CarParts?.OfType<CarPartTypePair>().DistinctBy(pair => pair.Type).ToDictionary(pair => pair.Type, pair => pair.Value) ?? [];

    public PlayerStash GetStash(GachaCardType cardType) => m_playerStashes.GetValueOrDefault(cardType);
}

/// <summary>What a player has made of a power-up.</summary>
public sealed class GlimletState(PlayerGlimlet record)
{
    private readonly Dictionary<GachaCardType, PlayerStash> m_playerStashes = PlayerStash.Read(record.Stashes);

    public Glimlet Type => record.Type;

    public PlayerStash Glimlet => m_playerStashes.GetValueOrDefault(GachaCardType.Glimlet);
}
