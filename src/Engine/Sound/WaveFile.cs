namespace Engine;

/// <summary>Short sounds as plain samples of 16 bits, in the format that every player knows.</summary>
public static class WaveFile
{
    public const string Extension = ".wav";

    private const int Riff = 0x46464952, Wave = 0x45564157, Format = 0x20746D66, Data = 0x61746164;
    private const int HeaderSize = 11 * sizeof(int);

    /// <param name="samples">The channels' samples by turns.</param>
    public static void Write(Stream file, ReadOnlySpan<short> samples, int channels)
    {
        using var writer = new BinaryWriter(file, System.Text.Encoding.UTF8, leaveOpen: true);
        int size = samples.Length * sizeof(short), frame = channels * sizeof(short);
        foreach (int word in (int[])[Riff, 36 + size, Wave, Format, 16, 1 | (channels << 16), AudioClip.Rate, AudioClip.Rate * frame, frame | (16 << 16), Data, size])
        {
            writer.Write(word);
        }
        writer.Write(System.Runtime.InteropServices.MemoryMarshal.AsBytes(samples));
    }

    public static AudioClip Open(string path, string name)
    {
        using var reader = new BinaryReader(File.OpenRead(path));
        int[] header = [.. Enumerable.Range(0, HeaderSize / sizeof(int)).Select(_ => reader.ReadInt32())];
        int channels = header[5] >> 16, size = header[10];
        if (header[0] != Riff || header[2] != Wave || header[6] != AudioClip.Rate || channels is < 1 or > 2 || header[9] != Data
            || size < 0 || size > reader.BaseStream.Length - reader.BaseStream.Position)
        {
            throw new InvalidDataException($"{path} is no sound of {AudioClip.Rate} Hz with 16 bits");
        }
        return new AudioClip(name, () => ReadSamples(path, size), channels, size / (channels * sizeof(short)));
    }

    /// <summary>Silence of the same length if the file has gone since.</summary>
    private static short[] ReadSamples(string path, int size)
    {
        short[] samples = new short[size / sizeof(short)];
        try
        {
            using FileStream file = File.OpenRead(path);
            file.Position = HeaderSize;
            file.ReadExactly(System.Runtime.InteropServices.MemoryMarshal.AsBytes(samples.AsSpan()));
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Exception(failure, null, "reading");
        }
        return samples;
    }
}
