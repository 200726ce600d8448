namespace Corvane.Data.Cards;

/// <summary>Flags that count together.</summary>
public sealed record GatchaFlagDefinition(string?[] Flags);
