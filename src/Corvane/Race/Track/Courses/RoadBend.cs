namespace Corvane.Race.Track;

/// <summary>A bend of a road.</summary>
public sealed record RoadBend(string Name, double Start, double End, double Turn, double Radius);
