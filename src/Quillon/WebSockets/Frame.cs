using System.Buffers.Binary;
using System.Security.Cryptography;

namespace Quillon.WebSockets;

/// <summary>The frames that a client sends: whole messages, masked.</summary>
internal static class Frame
{
    public const int BitFin = 0x80;
    public const int BitsReserved = 0x70;
    public const int BitMask = 0x80;

    /// <summary>Length codes that announce a longer length behind them.</summary>
    public const int ShortLength = 126;
    public const int LongLength = 127;

    public const int MaskLength = 4;

    public static byte[] Build(Opcode opcode, ReadOnlySpan<byte> payload)
    {
        int length = payload.Length;
        int extended = length < ShortLength ? 0 : length <= ushort.MaxValue ? sizeof(ushort) : sizeof(ulong);
        var frame = new byte[2 + extended + MaskLength + length];
        frame[0] = (byte)(BitFin | (int)opcode);
        frame[1] = (byte)(BitMask | (extended == 0 ? length : extended == sizeof(ushort) ? ShortLength : LongLength));
        if (extended == sizeof(ushort))
        {
            BinaryPrimitives.WriteUInt16BigEndian(frame.AsSpan(2), (ushort)length);
        }
        else if (extended > 0)
        {
            BinaryPrimitives.WriteUInt64BigEndian(frame.AsSpan(2), (ulong)length);
        }
        Span<byte> mask = frame.AsSpan(2 + extended, MaskLength), body = frame.AsSpan(2 + extended + MaskLength);
        RandomNumberGenerator.Fill(mask);
        payload.CopyTo(body);
        ApplyMask(body, mask);
        return frame;
    }

    /// <summary>Masks a payload, or takes the mask off again.</summary>
    public static void ApplyMask(Span<byte> payload, ReadOnlySpan<byte> mask)
    {
        for (int i = 0; i < payload.Length; i++)
        {
            payload[i] ^= mask[i % MaskLength];
        }
    }
}
