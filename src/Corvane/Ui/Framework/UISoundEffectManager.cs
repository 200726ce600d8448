namespace Corvane.Ui.Framework;

/// <summary>Plays the short sounds of the interface.</summary>
public sealed class UISoundEffectManager : ComponentSingleton<UISoundEffectManager>
{
    /// <summary>The twelfth root of 2: one semitone up.</summary>
    private const float basePitch = 1.05946f;

    private readonly AudioSource? m_audioSource;

    /// <summary>Plays a clip a semitone up.</summary>
    public void PlayAudioClip(AudioClip? clip, float volume = 1) => PlayAudioClipWithSemitoneOffset(clip, 1, volume);

    public void PlayAudioClipWithSemitoneOffset(AudioClip? clip, int semitoneChange, float volume = 1)
    {
        if (m_audioSource.OrNull() is { } source)
        {
            (source.Pitch, source.Volume) = (MathF.Pow(basePitch, semitoneChange), volume);
            source.PlayOneShot(clip);
        }
    }
}
