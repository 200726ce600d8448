using System.Buffers.Binary;

namespace Quillon.WebSockets;

/// <summary>Reads frames, refuses wrong ones, and joins the parts of a message.</summary>
internal sealed class FrameReader(AsyncStream stream)
{
    /// <summary>No message may be longer, in one part or in many.</summary>
    private const int LongestMessage = 4 << 20;

    private readonly byte[] m_header = new byte[2 + sizeof(ulong) + Frame.MaskLength];
    private readonly List<byte[]> m_payloads = [];
    private Opcode m_continuationType = Opcode.Invalid;

    /// <summary>The next whole message or control frame; invalid once the stream has ended.</summary>
    public async Task<(Opcode Opcode, byte[] Payload)> Read()
    {
        while (true)
        {
            int read = await stream.Read(m_header.AsMemory(0, 2)).ConfigureAwait(false);
            if (read is 0 or ~0 && m_continuationType == Opcode.Invalid)
            {
                return (Opcode.Invalid, []);
            }
            Refuse(read != 2, "Failed reading small header");
            bool isFinal = (m_header[0] & Frame.BitFin) != 0;
            Opcode opcode = CheckHeader(isFinal);
            byte[] payload = await ReadPayload(opcode, await ReadLength().ConfigureAwait(false)).ConfigureAwait(false);
            if (opcode >= Opcode.Close)
            {
                return (opcode, payload);
            }
            if (isFinal)
            {
                return Join(opcode, payload);
            }
            m_continuationType = opcode == Opcode.Continuation ? m_continuationType : opcode;
            if (payload.Length > 0)
            {
                m_payloads.Add(payload);
            }
        }
    }

    private static void Refuse(bool isWrong, string message)
    {
        if (isWrong)
        {
            throw new WebSocketException(ErrorType.BadFrame, message);
        }
    }

    private Opcode CheckHeader(bool isFinal)
    {
        var opcode = (Opcode)(m_header[0] & 0xF);
        Refuse((m_header[0] & Frame.BitsReserved) != 0, "reservd bits set");
        Refuse(!Enum.IsDefined(opcode), "invalid opcode");
        Refuse(opcode == Opcode.Close && (m_header[1] & ~Frame.BitMask) == 1, "invalid close message");
        Refuse(opcode >= Opcode.Close && !isFinal, "invalid message");
        Refuse(opcode == Opcode.Continuation && m_continuationType == Opcode.Invalid, "continuation sent with no first part");
        return opcode;
    }

    /// <summary>Reads the rest of the header; the mask, if there is one, ends up behind the length.</summary>
    private async Task<ulong> ReadLength()
    {
        int code = m_header[1] & ~Frame.BitMask;
        int extended = code == Frame.ShortLength ? sizeof(ushort) : code == Frame.LongLength ? sizeof(ulong) : 0;
        int rest = extended + ((m_header[1] & Frame.BitMask) != 0 ? Frame.MaskLength : 0);
        if (rest > 0)
        {
            Refuse(await stream.Read(m_header.AsMemory(2, rest)).ConfigureAwait(false) != rest, "extended header too short");
        }
        if (extended == sizeof(ulong))
        {
            ulong length = BinaryPrimitives.ReadUInt64BigEndian(m_header.AsSpan(2));
            m_header.AsSpan(2 + extended, Frame.MaskLength).CopyTo(m_header.AsSpan(2));
            return length;
        }
        if (extended == sizeof(ushort))
        {
            int length = BinaryPrimitives.ReadUInt16BigEndian(m_header.AsSpan(2));
            m_header.AsSpan(2 + extended, Frame.MaskLength).CopyTo(m_header.AsSpan(2));
            return (ulong)length;
        }
        return (ulong)code;
    }

    private async Task<byte[]> ReadPayload(Opcode opcode, ulong length)
    {
        Refuse(length > (ulong)(LongestMessage - m_payloads.Sum(part => part.Length)), "payload too large");
        Refuse(opcode == Opcode.Close && length == 1, "invalid close message");
        if (length == 0)
        {
            return [];
        }
        var payload = new byte[length];
        Refuse(await stream.Read(payload).ConfigureAwait(false) != payload.Length, "payload was not read correctly");
        if ((m_header[1] & Frame.BitMask) != 0)
        {
            Frame.ApplyMask(payload, m_header.AsSpan(2, Frame.MaskLength));
        }
        return payload;
    }

    private (Opcode Opcode, byte[] Payload) Join(Opcode opcode, byte[] last)
    {
        if (m_continuationType == Opcode.Invalid)
        {
            return (opcode, last);
        }
        (Opcode, byte[]) message = (m_continuationType, [.. m_payloads.SelectMany(part => part), .. last]);
        m_payloads.Clear();
        m_continuationType = Opcode.Invalid;
        return message;
    }
}
