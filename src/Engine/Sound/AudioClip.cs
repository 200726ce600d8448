namespace Engine;

/// <summary>A recorded sound.</summary>
public sealed class AudioClip : EngineObject
{
    /// <summary>Frames a second, of all clips and of what is heard.</summary>
    public const int Rate = 48000;

    public AudioClip(string name, short[] samples, int channels) => (Name, Samples, Channels, Frames) = (name, samples, channels, samples.Length / channels);

    internal AudioClip(string name, PackedSound packed) => (Name, Packed, Samples, Channels, Frames) = (name, packed, [], packed.Channels, packed.Frames);

    public int Channels { get; }

    /// <summary>How many samples each channel has.</summary>
    public int Frames { get; }

    /// <summary>Length in seconds.</summary>
    public float Length => (float)Frames / Rate;

    /// <summary>The channels' samples by turns; none of a packed sound.</summary>
    public short[] Samples { get; }

    /// <summary>What a long sound has in place of samples.</summary>
    internal PackedSound? Packed { get; }
}
