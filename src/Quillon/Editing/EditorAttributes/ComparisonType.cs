namespace Quillon.Editing;

/// <summary>Whether all conditions must hold, or one.</summary>
public enum ComparisonType { All, Any }
