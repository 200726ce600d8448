namespace Engine;

/// <summary>Waits until this frame was drawn.</summary>
public sealed class WaitForEndOfFrame : RoutineWait;
