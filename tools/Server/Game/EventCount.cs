namespace Server.Game;

/// <param name="Statistic">The statistic of a race that an event counts.</param>
public sealed record EventCount(string Statistic);
