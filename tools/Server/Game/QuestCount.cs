using Tarvo.Enums;

namespace Server.Game;

/// <param name="Statistic">The statistic of a race that a quest counts, with all that lie below its name.</param>
/// <param name="Needs">The power-up without which the quest cannot be done.</param>
public sealed record QuestCount(string Statistic, Glimlet? Needs)
{
    /// <summary>What it is about. Whoever is to use a power-up reads much the same of each.</summary>
    public string Kind => Statistic.StartsWith("Activated.", StringComparison.Ordinal) ? "Activated" : Statistic;
}
