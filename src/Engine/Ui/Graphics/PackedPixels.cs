using System.IO.Compression;

namespace Engine;

/// <summary>
/// Keeps a picture small. It is packed beside the game; until then it is at hand as it came. Each row is kept as what differs from the one above, which takes half as much.
/// </summary>
internal sealed class PackedPixels
{
    /// <summary>Bytes in a row.</summary>
    private readonly int m_row;
    private volatile byte[]? m_pixels;
    private byte[] m_packed = [];

    public PackedPixels(byte[] pixels, int width)
    {
        (m_pixels, m_row) = (pixels, 4 * width);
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
        for (int i = m_row; i < target.Length; i++)
        {
            target[i] += target[i - m_row];
        }
    }

    private void Pack(byte[] pixels)
    {
        var packed = new MemoryStream();
        using (var packer = new DeflateStream(packed, CompressionLevel.Fastest))
        {
            packer.Write(pixels.AsSpan(0, m_row));
            byte[] row = new byte[m_row];
            for (int start = m_row; start < pixels.Length; start += m_row)
            {
                for (int i = 0; i < m_row; i++)
                {
                    row[i] = (byte)(pixels[start + i] - pixels[start + i - m_row]);
                }
                packer.Write(row);
            }
        }
        m_packed = packed.ToArray();
        m_pixels = null;
    }
}
