namespace Engine;

/// <summary>How the window may be turned. A window's shape does not matter: it always counts as landscape.</summary>
public enum ScreenOrientation { Portrait = 1, PortraitUpsideDown, LandscapeLeft, LandscapeRight, AutoRotation }
