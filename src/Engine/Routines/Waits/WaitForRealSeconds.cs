namespace Engine;

/// <summary>Waits for seconds that no time scale changes, at least until the next frame.</summary>
public sealed class WaitForRealSeconds(float seconds) : RoutineWait
{
    public float Seconds { get; } = seconds;
}
