namespace Engine;

/// <summary>The cuts of the game's font.</summary>
public enum FontWeight { Medium, SemiBold, Bold }
