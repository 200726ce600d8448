using System.IO.Compression;

namespace Engine;

/// <summary>Keeps a picture small. It is packed beside the game; until then it is at hand as it came.</summary>
internal sealed class PackedPixels
{
    private volatile byte[]? m_pixels;
    private byte[] m_packed = [];

    public PackedPixels(byte[] pixels)
    {
        m_pixels = pixels;
        Task.Run(() => Pack(pixels));
    }

    /// <summary>Writes the picture to where it is needed.</summary>
    public void Unpack(Span<byte> target)
    {
        if (m_pixels is { } pixels)
        {
            pixels.CopyTo(target);
            return;
        }
        using var unpacker = new DeflateStream(new MemoryStream(m_packed), CompressionMode.Decompress);
        unpacker.ReadExactly(target);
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
