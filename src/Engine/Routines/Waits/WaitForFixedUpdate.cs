namespace Engine;

/// <summary>Waits until the next fixed step is done.</summary>
public sealed class WaitForFixedUpdate : RoutineWait;
