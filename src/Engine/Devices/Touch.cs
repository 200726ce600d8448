namespace Engine;

/// <summary>A finger on the screen in one frame, or the held left mouse button.</summary>
/// <param name="FingerId">Stays the same while the finger is down.</param>
/// <param name="Position">Pixels from the lower left corner.</param>
/// <param name="DeltaPosition">Pixels moved since the frame before.</param>
/// <param name="Pressure">1 is usual.</param>
public readonly record struct Touch(int FingerId, Vector2 Position, Vector2 DeltaPosition, TouchPhase Phase, float Pressure, TouchType Type);
