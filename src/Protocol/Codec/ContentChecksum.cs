using System.Buffers.Binary;
using System.Security.Cryptography;

namespace Protocol;

/// <summary>Numbers by which game and server see whether they have the same definitions and texts.</summary>
public static class ContentChecksum
{
    /// <summary>A number that tells one content from another; never 0, which stands for none.</summary>
    public static int Of(ReadOnlySpan<byte> content) => BinaryPrimitives.ReadInt32LittleEndian(SHA256.HashData(content)) | 1;
}
