namespace Corvane.Meta.Progress;

/// <summary>Experience that is shown to come in one go: within a level, or up to the next one.</summary>
/// <param name="StartingLevelValue">The level in which it is gained.</param>
/// <param name="StartingXPValue">The experience before it.</param>
/// <param name="LevelDelta">1 when it reaches the next level.</param>
/// <param name="XPDelta">What is gained.</param>
public readonly record struct PlayerXPDeltaPacket(int StartingLevelValue, int StartingXPValue, int LevelDelta, int XPDelta);
