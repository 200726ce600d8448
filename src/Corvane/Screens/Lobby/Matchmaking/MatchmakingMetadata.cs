using Tarvo.Enums;

namespace Corvane.Screens.Lobby;

/// <summary>The kind of race that is sought.</summary>
/// <param name="RaceMode">Who races whom.</param>
/// <param name="LeaderboardUniqueId">The board that a time trial counts for; 0 for none.</param>
/// <param name="GameplayModifiers">What the events of the day change about races.</param>
public sealed record MatchmakingMetadata(RaceMode RaceMode, int LeaderboardUniqueId, GameplayModifier[] GameplayModifiers);
