namespace ContentBuilder.Sounds;

/// <summary>A chord of a score with its time in beats.</summary>
public readonly record struct ScoreChord(string Name, double Start, double Length, Chord Chord);
