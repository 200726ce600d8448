namespace Quillon;

/// <summary>How the units of an interface are fitted to a picture of another shape.</summary>
public enum ScreenMatchMode { MatchWidthOrHeight, Expand, Shrink }
