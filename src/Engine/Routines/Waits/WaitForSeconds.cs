namespace Engine;

/// <summary>Waits for scaled seconds, at least until the next frame.</summary>
public sealed class WaitForSeconds(float seconds) : RoutineWait
{
    public float Seconds { get; } = seconds;
}
