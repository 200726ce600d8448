namespace Engine;

/// <summary>A moment of a timeline at which something is called.</summary>
public sealed class TimelineSignal
{
    public float Time { get; set; }

    public EngineEvent OnSignal { get; } = new();
}
