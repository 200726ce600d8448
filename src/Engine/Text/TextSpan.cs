namespace Engine;

/// <summary>How a stretch of a text differs from the rest.</summary>
/// <param name="Start">The first letter.</param>
/// <param name="End">The letter after the last one.</param>
/// <param name="Scale">The size as a share of the text's own.</param>
/// <param name="Colour">Another colour, or none.</param>
/// <param name="Link">What a click on it means, or null.</param>
public readonly record struct TextSpan(int Start, int End, float Scale, Colour? Colour, string? Link);
