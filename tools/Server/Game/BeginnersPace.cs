namespace Server.Game;

/// <summary>What goes faster for those who have just begun.</summary>
/// <param name="UntilLevel">The level from which on it does not.</param>
/// <param name="QuestPauseMinutes">How long the next quest takes.</param>
public sealed record BeginnersPace(int UntilLevel, int QuestPauseMinutes);
