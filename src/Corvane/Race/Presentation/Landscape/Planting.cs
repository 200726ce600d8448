using System.Text.Json;

namespace Corvane.Race.Presentation;

/// <summary>What grows beside the road: nearest and farthest metres from it, and how many in a hundred metres. What flies also has heights above the ground.</summary>
public sealed record Planting(string Model, float Nearest, float Farthest, float InHundredMetres, float Lowest, float Highest);
