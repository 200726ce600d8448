namespace Engine;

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
