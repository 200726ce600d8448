namespace Corvane.Screens.Developer;

/// <summary>How long the last frames took, in seconds.</summary>
public readonly record struct FrameTimeInfo(float Average, float Min, float Max, float Current);
