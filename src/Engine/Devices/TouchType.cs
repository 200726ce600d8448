namespace Engine;

/// <summary>What touches: a finger on the screen, a device that points from elsewhere, a pen.</summary>
public enum TouchType { Direct, Indirect, Stylus }
