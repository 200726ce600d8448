namespace Corvane.Platform;

/// <summary>How a screen is held for which pages are laid out.</summary>
public enum UIOrientation { Uninitialised, Portrait, Landscape }
