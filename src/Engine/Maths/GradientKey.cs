namespace Engine;

/// <summary>A colour at a place of a gradient.</summary>
public record struct GradientKey(float Time, Colour Colour);
