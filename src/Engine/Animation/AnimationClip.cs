namespace Engine;

/// <summary>What a clip does when it has come to its end.</summary>
public enum WrapMode
{
    /// <summary>Stops and leaves everything as it is.</summary>
    Once,
    Loop,
    PingPong,
}

/// <summary>Moves things over time and calls methods at certain moments. It is data: every object may play it.</summary>
public sealed class AnimationClip : DataAsset
{
    /// <summary>Seconds; unless it was set, the clip ends with its last key or event.</summary>
    public float Length
    {
        get => field == 0 ? field = FindEnd() : field;
        set;
    }

    public WrapMode WrapMode { get; set; }

    public AnimatedValue[] Values { get; set; } = [];

    public ClipEvent[] Events { get; set; } = [];

    private float FindEnd() => Values.Select(value => value.Curve.LastTime).Concat(Events.Select(call => call.Time)).DefaultIfEmpty().Max();
}

/// <summary>One number that a clip changes, such as "CanvasGroup.alpha", "localScale" or "Image.colour.a".</summary>
public sealed class AnimatedValue
{
    /// <summary>The path of an object below the one that plays; empty for that one itself.</summary>
    public string Target { get; set; } = "";

    /// <summary>A component's property, and a part of it if it has several; without a component the transform's. "active" shows and hides the object.</summary>
    public string Property { get; set; } = "";

    public AnimationCurve Curve { get; set; } = new();

    /// <summary>Whether the number is in degrees, so that half-way between two lies on the shorter side.</summary>
    internal bool IsAngle => Property.Contains("EulerAngles", StringComparison.OrdinalIgnoreCase);
}

/// <summary>Calls a method on the object that plays a clip.</summary>
public sealed class ClipEvent
{
    public float Time { get; set; }

    public string Method { get; set; } = "";

    public string? Argument { get; set; }
}
