namespace Server.Game;

/// <summary>A lap of a course.</summary>
/// <param name="Metres">Along the shortest way.</param>
/// <param name="CleanTime">Milliseconds of a clean drive; 0 if nobody has measured one.</param>
public readonly record struct Lap(int Metres, int CleanTime);
