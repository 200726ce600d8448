namespace Engine;

/// <summary>What a cast met.</summary>
/// <param name="Distance">How far the ray or shape had come.</param>
/// <param name="Normal">Away from the surface that was met.</param>
/// <param name="Point">Where it was met.</param>
public readonly record struct CastHit(Collider Collider, float Distance, Vector3 Normal, Vector3 Point);
