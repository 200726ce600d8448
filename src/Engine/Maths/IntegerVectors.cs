namespace Engine;

/// <summary>Two whole numbers.</summary>
public record struct Vector2Int(int X, int Y);

/// <summary>Three whole numbers.</summary>
public record struct Vector3Int(int X, int Y, int Z);
