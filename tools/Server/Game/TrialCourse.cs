using Tarvo.Enums;

namespace Server.Game;

/// <param name="Track">Where the players of a week drive against the clock.</param>
/// <param name="Time">The milliseconds of a clean drive.</param>
public sealed record TrialCourse(Tracks Track, int Time);
