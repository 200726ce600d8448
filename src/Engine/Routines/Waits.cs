namespace Engine;

/// <summary>Describes how long a routine waits. One description may serve many routines at once.</summary>
public abstract class RoutineWait;

/// <summary>Waits for scaled seconds, at least until the next frame.</summary>
public sealed class WaitForSeconds(float seconds) : RoutineWait
{
    public float Seconds { get; } = seconds;
}

/// <summary>Waits for seconds that no time scale changes, at least until the next frame.</summary>
public sealed class WaitForRealSeconds(float seconds) : RoutineWait
{
    public float Seconds { get; } = seconds;
}

/// <summary>Waits until this frame was drawn.</summary>
public sealed class WaitForEndOfFrame : RoutineWait;

/// <summary>Waits until the next fixed step is done.</summary>
public sealed class WaitForFixedUpdate : RoutineWait;
