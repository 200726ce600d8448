namespace Server.Game;

/// <summary>A lap of a course.</summary>
/// <param name="Metres">Along the shortest way.</param>
/// <param name="CleanTime">Milliseconds of a clean drive; 0 if nobody has measured one.</param>
/// <param name="Pieces">The metres from the beginning of each piece of the road to the finish line; null if they are not known.</param>
public readonly record struct Lap(int Metres, int CleanTime, int[]? Pieces = null);
