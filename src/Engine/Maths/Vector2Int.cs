namespace Engine;

/// <summary>Two whole numbers.</summary>
public record struct Vector2Int(int X, int Y);
