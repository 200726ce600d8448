namespace Server.Game;

/// <param name="Statistic">The statistic of a race that an event counts.</param>
/// <param name="Bonus">One that counts on top of it, at most once in a race, or null.</param>
public sealed record EventCount(string Statistic, string? Bonus = null);
