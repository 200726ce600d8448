namespace Corvane.Data.Rewards;

/// <summary>Kart parts that are drawn by lot.</summary>
public sealed record RandomCarPartChange(int Delta, bool IsGold);
