using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Backend.Player;

/// <summary>The player's power-ups.</summary>
public sealed class GlimletStateDictionary() : StateDictionary<Glimlet, GlimletState, PlayerGlimlet>(
    record => record.Type, type => new PlayerGlimlet { Type = type }, record => new GlimletState(record));
