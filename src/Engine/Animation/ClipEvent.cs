namespace Engine;

/// <summary>Calls a method on the object that plays a clip.</summary>
public sealed class ClipEvent
{
    public float Time { get; set; }

    public string Method { get; set; } = "";

    public string? Argument { get; set; }
}
