using System.IO.Compression;

namespace Engine;

/// <summary>Keeps a picture small. It is packed beside the game; until then it is at hand as it came.</summary>
internal sealed class PackedPixels
{
    private readonly int m_length;
    private volatile byte[]? m_pixels;
    private byte[] m_packed = [];

    public PackedPixels(byte[] pixels)
    {
        (m_pixels, m_length) = (pixels, pixels.Length);
        Task.Run(() => Pack(pixels));
    }

    public byte[] Unpack()
    {
        if (m_pixels is { } pixels)
        {
            return pixels;
        }
        var unpacked = new byte[m_length];
        using var unpacker = new DeflateStream(new MemoryStream(m_packed), CompressionMode.Decompress);
        unpacker.ReadExactly(unpacked);
        return unpacked;
    }

    private void Pack(byte[] pixels)
    {
        var packed = new MemoryStream();
        using (var packer = new DeflateStream(packed, CompressionLevel.Fastest))
        {
            packer.Write(pixels);
        }
        m_packed = packed.ToArray();
        m_pixels = null;
    }
}
