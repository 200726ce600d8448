namespace ContentBuilder.Sounds;

/// <summary>A note as an instrument gets it: seconds, a force around 1, and for voices a slide in semitones and a mouth. Tune moves fixed pitches too.</summary>
internal readonly record struct Note(double Hertz, double Length, double Force = 1, int Seed = 1, double Gain = 1, double Tune = 1, double Slide = 0, Mouth? Mouth = null);
