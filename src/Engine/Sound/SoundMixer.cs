namespace Engine;

/// <summary>Mixes all voices into one stream of left and right samples. Allocates nothing and waits for nobody.</summary>
internal sealed class SoundMixer
{
    public const int MostVoices = 64;

    /// <summary>Voices beyond the usual number, for sounds that begin while a replaced one still fades.</summary>
    private const int Spare = 8;

    /// <summary>Gains and pitches move in straight lines over at most this many frames.</summary>
    private const int Stretch = 512;

    /// <summary>Up to here all stays as it is. Louder moments, when many sounds meet, are bent towards the top instead of cut off, which would crackle.</summary>
    private const float Knee = 0.7f;

    /// <summary>A loudspeaker draws a curve through the samples that rises above them: the rest up to 1 is its room.</summary>
    private const float Top = 0.87f;

    private readonly Voice[] m_voices = [.. Enumerable.Range(0, MostVoices + Spare).Select(_ => new Voice())];

    public int Playing => m_voices.Count(voice => !voice.IsFree);

    /// <summary>
    /// A voice to start a sound on. When all are taken the quietest makes room, unless the new sound would be quieter still: then null.
    /// </summary>
    public Voice? Take(float loudness)
    {
        Voice? free = null, quietest = null;
        int taken = 0;
        foreach (Voice voice in m_voices)
        {
            if (voice.IsFree)
            {
                free = voice;
                continue;
            }
            taken++;
            if (quietest is null || voice.Left + voice.Right < quietest.Left + quietest.Right)
            {
                quietest = voice;
            }
        }
        if (taken >= MostVoices)
        {
            if (quietest!.Left + quietest.Right >= loudness)
            {
                return null;
            }
            quietest.Stop();
        }
        return free;
    }

    /// <summary>Has what is heard within the next seconds of long sounds unpacked.</summary>
    public void Feed(bool wait)
    {
        foreach (Voice voice in m_voices)
        {
            voice.Feed(wait);
        }
    }

    /// <summary>Fills a buffer with what is to be heard next.</summary>
    public void Mix(Span<float> buffer)
    {
        buffer.Clear();
        for (int at = 0; at < buffer.Length; at += Stretch * 2)
        {
            Span<float> stretch = buffer[at..Math.Min(buffer.Length, at + (Stretch * 2))];
            foreach (Voice voice in m_voices)
            {
                voice.Mix(stretch);
            }
        }
        foreach (ref float sample in buffer)
        {
            sample = Soften(sample);
        }
    }

    /// <summary>Lets time pass without a listener, so that sounds still end.</summary>
    public void Skip(double seconds)
    {
        foreach (Voice voice in m_voices)
        {
            voice.Skip(seconds * AudioClip.Rate);
        }
    }

    /// <summary>Rounds off what is too loud, instead of cutting it.</summary>
    private static float Soften(float sample)
    {
        float loud = MathF.Abs(sample) - Knee;
        return loud <= 0 ? sample : MathF.CopySign(Knee + ((Top - Knee) * MathF.Tanh(loud / (Top - Knee))), sample);
    }
}
