namespace Engine;

/// <summary>A recorded sound.</summary>
public sealed class AudioClip : EngineObject
{
    /// <summary>Frames a second, of all clips and of what is heard.</summary>
    public const int Rate = 48000;

    private readonly Lazy<Task<short[]>> m_samples;

    public AudioClip(string name, short[] samples, int channels)
        : this(name, new Lazy<Task<short[]>>(Task.FromResult(samples)), channels, samples.Length / channels)
    {
    }

    /// <param name="read">Reads the channels' samples by turns, on another thread, when the sound is first played: most are never heard in a race.</param>
    internal AudioClip(string name, Func<short[]> read, int channels, int frames)
        : this(name, new Lazy<Task<short[]>>(() => Task.Run(read)), channels, frames)
    {
    }

    internal AudioClip(string name, PackedSound packed)
        : this(name, new Lazy<Task<short[]>>(Task.FromResult<short[]>([])), packed.Channels, packed.Frames) => Packed = packed;

    private AudioClip(string name, Lazy<Task<short[]>> samples, int channels, int frames) => (Name, m_samples, Channels, Frames) = (name, samples, channels, frames);

    public int Channels { get; }

    /// <summary>How many samples each channel has.</summary>
    public int Frames { get; }

    /// <summary>Length in seconds.</summary>
    public float Length => (float)Frames / Rate;

    /// <summary>The channels' samples by turns; none of a packed sound. Waits until they are read.</summary>
    public short[] Samples => Read().Result;

    /// <summary>What a long sound has in place of samples.</summary>
    internal PackedSound? Packed { get; }

    /// <summary>Has the samples read, unless they are there.</summary>
    internal Task<short[]> Read() => m_samples.Value;
}
