using Tarvo.Enums;

namespace Corvane.Ui.Framework;

/// <summary>A sound of the interface that events can play: a clip of its own, or that of a cue.</summary>
public sealed class UISoundEffect : Component
{
    private readonly AudioClip? m_audioClip;
    private readonly QXAudioTypes m_audioType;
    private readonly bool m_playOnEnable;
    private readonly bool m_playOnlyWhenActive;
    private readonly bool m_randomiseSemitonePitch;
    private readonly RangePropertyInt m_semitoneOffsetRange = new(-12, 2);

    public void Play()
    {
        if (m_playOnlyWhenActive && !IsActiveAndEnabled)
        {
            return;
        }
        int offset = m_randomiseSemitonePitch ? m_semitoneOffsetRange.NextValue : 1;
        if (m_audioClip.OrNull() is { } clip)
        {
            UISoundEffectManager.Instance.OrNull()?.PlayAudioClipWithSemitoneOffset(clip, offset);
        }
        else
        {
            QXUIEffectManager.Instance.OrNull()?.PlayAudioClipWithSemitoneOffset(m_audioType, offset);
        }
    }

    protected override void OnEnable()
    {
        if (m_playOnEnable)
        {
            Play();
        }
    }
}
