namespace Engine;

/// <summary>How far a touch has come.</summary>
public enum TouchPhase { Began, Moved, Stationary, Ended, Canceled }
