using Tarvo.Enums;

namespace Server.Game;

/// <param name="Bundle">What there is at the end of a round.</param>
/// <param name="Last">The last place that gets it; 0 for all others with a result.</param>
public sealed record BoardReward(StoreBundles Bundle, int Last = 0);
