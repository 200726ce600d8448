namespace Engine;

/// <summary>A clip that a timeline plays on an object.</summary>
public sealed class TimelineClip
{
    private ClipState? m_state;

    public float Start { get; set; }

    public SceneObject Target { get; set; } = null!;

    public AnimationClip? Clip { get; set; }

    /// <summary>Shows the clip as it is at the later of two times, if any of it lies between them.</summary>
    internal void Show(float from, float to)
    {
        if (Clip is null || to <= Start || from > Start + Clip.Length)
        {
            return;
        }
        m_state ??= new ClipState(Clip, Target);
        m_state.Time = Math.Max(0, from - Start);
        m_state.Advance(Math.Min(to - Start, Clip.Length) - m_state.Time);
    }
}
