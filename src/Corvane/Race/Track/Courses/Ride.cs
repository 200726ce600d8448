namespace Corvane.Race.Track;

/// <summary>A thing that travels beside the road or over it: a boat, a gondola, a balloon.</summary>
/// <param name="Model">What is seen.</param>
/// <param name="Scale">How large it is; 1 is as the model was made.</param>
/// <param name="Speed">Metres a second.</param>
/// <param name="Returns">Whether it goes back the way it came; otherwise it goes round and round.</param>
/// <param name="Every">On a belt that carries many, the metres between them; else 0.</param>
/// <param name="Stops">The places through which it comes, each with its height above what lies there.</param>
public sealed record Ride(string Model, float Scale, float Speed, bool Returns, float Every, IReadOnlyList<(double X, double Z, double Height)> Stops);
