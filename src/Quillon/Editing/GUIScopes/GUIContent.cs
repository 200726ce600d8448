namespace Quillon.Editing;

/// <summary>A label of such tools.</summary>
public sealed record GUIContent(string? Text);
