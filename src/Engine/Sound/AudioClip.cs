namespace Engine;

/// <summary>A recorded sound. Long ones are still being unpacked when they begin to play.</summary>
public sealed class AudioClip : EngineObject
{
    /// <summary>Frames a second, of all clips and of what is heard.</summary>
    public const int Rate = 48000;

    private volatile bool m_isReady = true;

    public AudioClip(string name, short[] samples, int channels) => (Name, Samples, Channels) = (name, samples, channels);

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
}
