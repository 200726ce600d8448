namespace Engine;

/// <summary>A point of a curve and the slopes before and after it.</summary>
public record struct Keyframe(float Time, float Value, float InTangent = 0, float OutTangent = 0);
