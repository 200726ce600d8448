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
    private readonly Dictionary<CharacterLoadout, LoadoutState> m_loadouts = Read(record.CharacterLoadouts, one => one.Type, one => new LoadoutState(one));
    private readonly Dictionary<GlimletLoadout, GlimletLoadoutState> m_glimletLoadouts = Read(record.GlimletLoadouts, one => one.Type, one => new GlimletLoadoutState(one));

    public CharacterLoadout ActiveCharacterLoadout => record.ActiveCharacterLoadout;

    public GlimletLoadout ActiveGlimletLoadout => record.ActiveGlimletLoadout;

    public CharacterState GetCharacterState(Characters character) => m_characters.TryGetOrNew(character, () => new CharacterState(new PlayerCharacter { Type = character }));

    public GlimletState GetGlimletState(Glimlet glimlet) => m_glimlets.TryGetOrNew(glimlet, () => new GlimletState(new PlayerGlimlet { Type = glimlet }));

    public LoadoutState GetLoadoutState(CharacterLoadout loadout) => m_loadouts.TryGetOrNew(loadout, () => new LoadoutState(new LoadoutsCharacter { Type = loadout }));

    public GlimletLoadoutState GetGlimletLoadoutState(GlimletLoadout loadout) =>
        m_glimletLoadouts.TryGetOrNew(loadout, () => new GlimletLoadoutState(new LoadoutsGlimlet { Type = loadout }));

    /// <summary>How much the player has of something; 0 when the state does not name it.</summary>
    public int GetResourceAmount(Tarvo.Enums.Resources resource) => record.Resources?.FirstOrDefault(one => one?.Type == resource)?.Amount ?? 0;

    private static Dictionary<TKey, TState> Read<TRecord, TKey, TState>(TRecord?[]? records, Func<TRecord, TKey> key, Func<TRecord, TState> read)
        where TRecord : class
        where TKey : notnull =>
        records?.OfType<TRecord>().DistinctBy(key).ToDictionary(key, read) ?? [];
}
