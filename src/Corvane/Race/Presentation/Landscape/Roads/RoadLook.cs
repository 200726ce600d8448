using System.Text.Json;

namespace Corvane.Race.Presentation;

/// <summary>The colours of a zone's roads.</summary>
/// <param name="Wood">The planks of bridges.</param>
public sealed record RoadLook(Vector3 Surface, Vector3 Band, Vector3 Line, Vector3 Kerb, Vector3 KerbAlternate, Vector3 Verge, Vector3 VergeInner, Vector3 Wood, bool Luminous);
