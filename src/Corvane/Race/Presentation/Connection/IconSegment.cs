namespace Corvane.Race.Presentation;

/// <summary>A bar of the connection's sign, and where its present animation has it.</summary>
public sealed class IconSegment
{
    private readonly Image m_segmentImage = null!;

    public Image SegmentImage => m_segmentImage;

    /// <summary>From 0 to 1.</summary>
    public float Progress { get; private set; }

    /// <summary>Seconds after the animation's beginning; null for a bar that has no part in it.</summary>
    public float? StartTime { get; set; }

    public float Alpha
    {
        set => m_segmentImage.Colour = m_segmentImage.Colour with { A = value };
    }

    /// <summary>Tells how far the bar has come, and whether it has begun at all.</summary>
    public bool Advance(float time, float duration)
    {
        Progress = StartTime is { } start ? Maths.Clamp01((time - start) / duration) : 0;
        return Progress > 0;
    }
}
