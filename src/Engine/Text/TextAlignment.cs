namespace Engine;

/// <summary>Where lines stand in their rectangle.</summary>
public enum TextAlignment { Left, Centre, Right }
