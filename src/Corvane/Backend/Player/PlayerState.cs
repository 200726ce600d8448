using Quillon.Collections;
using StateServerApi;
using Tarvo.Enums;
using Record = StateServerApi.PlayerState;

namespace Corvane.Backend.Player;

/// <summary>What a player owns and has put together, as a login told it. Whatever it does not name is there, with nothing in it.</summary>
public sealed class PlayerState(Record record)
{
    private readonly Dictionary<Characters, CharacterState> m_characters = Read(record.Characters, one => one.Type, one => new CharacterState(one));
    private readonly Dictionary<Glimlet, GlimletState> m_glimlets = Read(record.Glimlets, one => one.Type, one => new GlimletState(one));
    private Dictionary<CharacterLoadout, LoadoutState> m_loadouts = ReadLoadouts(record.CharacterLoadouts);
    private Dictionary<GlimletLoadout, GlimletLoadoutState> m_glimletLoadouts = ReadLoadouts(record.GlimletLoadouts);

    public Tiers Tier => record.Tier;

    public CharacterLoadout ActiveCharacterLoadout => record.ActiveCharacterLoadout;

    public GlimletLoadout ActiveGlimletLoadout => record.ActiveGlimletLoadout;

    public CharacterState GetCharacterState(Characters character) => m_characters.TryGetOrNew(character, () => new CharacterState(new PlayerCharacter { Type = character }));

    public GlimletState GetGlimletState(Glimlet glimlet) => m_glimlets.TryGetOrNew(glimlet, () => new GlimletState(new PlayerGlimlet { Type = glimlet }));

    public LoadoutState GetLoadoutState(CharacterLoadout loadout) => m_loadouts.TryGetOrNew(loadout, () => new LoadoutState(new LoadoutsCharacter { Type = loadout }));

    public GlimletLoadoutState GetGlimletLoadoutState(GlimletLoadout loadout) =>
        m_glimletLoadouts.TryGetOrNew(loadout, () => new GlimletLoadoutState(new LoadoutsGlimlet { Type = loadout }));

    /// <summary>Takes other teams of drivers over.</summary>
    public void RepopulateCharacterLoadouts(LoadoutsCharacter?[] loadouts) => (record.CharacterLoadouts, m_loadouts) = (loadouts, ReadLoadouts(loadouts));

    /// <summary>Takes other sets of power-ups over.</summary>
    public void RepopulateGlimletLoadouts(LoadoutsGlimlet?[] loadouts) => (record.GlimletLoadouts, m_glimletLoadouts) = (loadouts, ReadLoadouts(loadouts));

    /// <summary>What the player has put together, as a record of its own.</summary>
    public Record GetLoadouts() => new() { CharacterLoadouts = record.CharacterLoadouts, GlimletLoadouts = record.GlimletLoadouts };

    /// <summary>How much the player has of something; 0 when the state does not name it.</summary>
    public int GetResourceAmount(Tarvo.Enums.Resources resource) => record.Resources?.FirstOrDefault(one => one?.Type == resource)?.Amount ?? 0;

    /// <summary>How far the player has come with a long-term reward, or null.</summary>
    public ProgressionRewardState? GetProgressionRewardState(ProgressionReward reward) => record.ProgressionRewards?.FirstOrDefault(one => one?.Type == reward);

    private static Dictionary<CharacterLoadout, LoadoutState> ReadLoadouts(LoadoutsCharacter?[]? loadouts) => Read(loadouts, one => one.Type, one => new LoadoutState(one));

    private static Dictionary<GlimletLoadout, GlimletLoadoutState> ReadLoadouts(LoadoutsGlimlet?[]? loadouts) => Read(loadouts, one => one.Type, one => new GlimletLoadoutState(one));

    private static Dictionary<TKey, TState> Read<TRecord, TKey, TState>(TRecord?[]? records, Func<TRecord, TKey> key, Func<TRecord, TState> read)
        where TRecord : class
        where TKey : notnull =>
        records?.OfType<TRecord>().DistinctBy(key).ToDictionary(key, read) ?? [];
}
