using Concentus;
using Concentus.Enums;

namespace Engine;

/// <summary>
/// Long sounds, packed to a fifteenth of their size. A loop stays seamless: it is packed with a little of its end before it and of its
/// beginning after it, and both are cut off again.
/// </summary>
public static class CompressedSound
{
    public const string Extension = ".music";

    private const int Signature = 0x31535643;
    public const int PacketFrames = AudioClip.Rate / 50;
    private const int Overlap = AudioClip.Rate / 10;
    private const int LongestPacket = 4000;
    private const int BitRate = 96000;

    /// <param name="samples">The channels' samples by turns.</param>
    public static void Write(Stream file, ReadOnlySpan<short> samples, int channels, bool loop)
    {
        IOpusEncoder encoder = OpusCodecFactory.CreateEncoder(AudioClip.Rate, channels, OpusApplication.OPUS_APPLICATION_AUDIO);
        encoder.Bitrate = BitRate;
        int frames = samples.Length / channels, skip = Overlap + encoder.Lookahead;
        using var writer = new BinaryWriter(file, System.Text.Encoding.UTF8, leaveOpen: true);
        writer.Write(Signature);
        writer.Write((byte)channels);
        writer.Write(frames);
        writer.Write(skip);
        short[] input = new short[PacketFrames * channels];
        byte[] packet = new byte[LongestPacket];
        for (int at = -Overlap; at < frames + encoder.Lookahead; at += PacketFrames)
        {
            for (int i = 0; i < input.Length; i++)
            {
                int place = (at * channels) + i;
                input[i] = loop ? samples[((place % samples.Length) + samples.Length) % samples.Length]
                    : place >= 0 && place < samples.Length ? samples[place] : (short)0;
            }
            int length = encoder.Encode(input, PacketFrames, packet, packet.Length);
            writer.Write((ushort)length);
            writer.Write(packet, 0, length);
        }
    }

    /// <summary>Opens a packed sound; it is unpacked while it plays.</summary>
    public static AudioClip Open(string path, string name)
    {
        using var reader = new BinaryReader(File.OpenRead(path));
        if (reader.ReadInt32() != Signature)
        {
            throw new InvalidDataException($"{path} is no packed sound");
        }
        int channels = reader.ReadByte(), frames = reader.ReadInt32(), skip = reader.ReadInt32();
        if (channels is < 1 or > 2 || frames is < 1 or > 3600 * AudioClip.Rate || skip < 0)
        {
            throw new InvalidDataException($"{path} is damaged");
        }
        var packets = new List<byte[]>();
        while (packets.Count * PacketFrames < frames + skip && reader.BaseStream.Position + sizeof(ushort) <= reader.BaseStream.Length)
        {
            packets.Add(reader.ReadBytes(reader.ReadUInt16()));
        }
        return new AudioClip(name, new PackedSound([.. packets], channels, frames, skip));
    }
}
