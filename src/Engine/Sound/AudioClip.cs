namespace Engine;

/// <summary>A recorded sound.</summary>
public sealed class AudioClip : EngineObject, IThreadPoolWorkItem
{
    /// <summary>Frames a second, of all clips and of what is heard.</summary>
    public const int Rate = 48000;

    private readonly Lock m_reading = new();
    private readonly Func<short[]>? m_read;
    private volatile short[]? m_samples;
    private bool m_isAsked;

    public AudioClip(string name, short[] samples, int channels) : this(name, channels, samples.Length / channels) => m_samples = samples;

    /// <param name="read">Reads the channels' samples by turns, on another thread, when the sound is first played: most are never heard in a race.</param>
    internal AudioClip(string name, Func<short[]> read, int channels, int frames) : this(name, channels, frames) => m_read = read;

    internal AudioClip(string name, PackedSound packed) : this(name, packed.Channels, packed.Frames) => (m_samples, Packed) = ([], packed);

    private AudioClip(string name, int channels, int frames) => (Name, Channels, Frames) = (name, channels, frames);

    public int Channels { get; }

    /// <summary>How many samples each channel has.</summary>
    public int Frames { get; }

    /// <summary>Length in seconds.</summary>
    public float Length => (float)Frames / Rate;

    /// <summary>The channels' samples by turns; none of a packed sound. Waits until they are read.</summary>
    public short[] Samples
    {
        get
        {
            lock (m_reading)
            {
                return m_samples ??= m_read!();
            }
        }
    }

    /// <summary>What a long sound has in place of samples.</summary>
    internal PackedSound? Packed { get; }

    /// <summary>The samples, or null until they are read.</summary>
    internal short[]? ReadSamples => m_samples;

    /// <summary>Has the samples read, unless they are there.</summary>
    internal void Read()
    {
        if (m_samples is null && !m_isAsked)
        {
            m_isAsked = true;
            ThreadPool.UnsafeQueueUserWorkItem(this, preferLocal: false);
        }
    }

    /// <summary>Has the samples read anew for the next who plays them; whoever hears them now keeps them.</summary>
    internal void Forget()
    {
        if (m_read is not null)
        {
            (m_samples, m_isAsked) = (null, false);
        }
    }

    /// <summary>A sound that cannot be read is silent.</summary>
    void IThreadPoolWorkItem.Execute()
    {
        try
        {
            _ = Samples;
        }
        catch (Exception failure)
        {
            Log.Exception(failure, this, nameof(Read));
            m_samples = new short[Frames * Channels];
        }
    }
}
