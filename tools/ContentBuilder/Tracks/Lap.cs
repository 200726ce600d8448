namespace ContentBuilder.Tracks;

/// <summary>How a lap went: its seconds, and how many of them were scraped along the edge and drifted.</summary>
internal readonly record struct Lap(double Time, double Scraped, double Drifted);
