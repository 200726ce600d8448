using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Backend.Player;

/// <summary>The player's sets of power-ups.</summary>
public sealed class GlimletLoadoutStateDictionary() : StateDictionary<GlimletLoadout, GlimletLoadoutState, LoadoutsGlimlet>(
    record => record.Type, type => new LoadoutsGlimlet { Type = type }, record => new GlimletLoadoutState(record));
