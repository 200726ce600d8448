namespace Engine;

/// <summary>A recorded sound. Long ones are still being unpacked when they begin to play.</summary>
public sealed class AudioClip : EngineObject
{
    /// <summary>Frames a second, of all clips and of what is heard.</summary>
    public const int Rate = 48000;

    private volatile bool m_isReady = true;
    private Action<AudioClip>? m_unpack;

    public AudioClip(string name, short[] samples, int channels) => (Name, Samples, Channels) = (name, samples, channels);

    /// <summary>A sound whose samples come later, by an action on another thread; it sets <see cref="IsReady"/>.</summary>
    internal AudioClip(string name, int frames, int channels, Action<AudioClip> unpack)
        : this(name, new short[frames * channels], channels) => (m_isReady, m_unpack) = (false, unpack);

    public int Channels { get; }

    /// <summary>Length in seconds.</summary>
    public float Length => (float)Frames / Rate;

    /// <summary>False until enough is unpacked to begin playing.</summary>
    public bool IsReady
    {
        get => m_isReady;
        internal set => m_isReady = value;
    }

    /// <summary>The channels' samples by turns.</summary>
    public short[] Samples { get; }

    /// <summary>How many samples each channel has.</summary>
    public int Frames => Samples.Length / Channels;

    /// <summary>Has the samples unpacked, unless nobody listens. True once the sound can begin.</summary>
    internal bool Prepare()
    {
        if (!SoundOutput.IsHeard)
        {
            return true;
        }
        if (m_unpack is not null)
        {
            Unpack();
        }
        return IsReady;
    }

    private void Unpack()
    {
        if (Interlocked.Exchange(ref m_unpack, null) is { } unpack)
        {
            Unpack(unpack);
        }
    }

    /// <summary>Apart, so that asking costs no memory.</summary>
    private void Unpack(Action<AudioClip> unpack) => Task.Run(() => unpack(this));
}
