using System.Buffers.Binary;
using System.Runtime.CompilerServices;
using System.Text;

namespace Protocol;

/// <summary>
/// A window onto a byte array with a position in it: the codec under every binary protocol of the game.
/// It never grows, and whatever does not fit or make sense fails with an <see cref="IndexOutOfRangeException"/>.
/// </summary>
public partial struct NetworkBuffer
{
    private const int IdLength = 12;

    private readonly byte[] m_data;
    private readonly int m_start;
    private readonly int m_capacity;
    private int m_hollowMessages;
    private int m_offset;
    private int m_limit;

    public NetworkBuffer(byte[] data) : this(data, 0, data.Length) { }

    public NetworkBuffer(byte[] data, int offset, int length)
    {
        m_data = data;
        m_start = offset;
        m_capacity = m_limit = length;
    }

    /// <summary>The size of the window.</summary>
    public readonly int Capacity => m_capacity;

    /// <summary>The position at which the next value is read or written.</summary>
    public readonly int Offset => m_offset;

    /// <summary>The end of what can be read or written.</summary>
    public readonly int Limit => m_limit;

    public readonly int Remaining => Math.Max(0, m_limit - m_offset);

    /// <summary>A view of its own onto a part of this window; the offset counts from the window's start.</summary>
    public readonly NetworkBuffer SubRange(int offset, int length)
    {
        if (offset < 0 || length < 0 || length > m_limit - offset)
        {
            throw Overrun();
        }
        return new NetworkBuffer(m_data, m_start + offset, length);
    }

    /// <summary>A view onto the rest of this window.</summary>
    public readonly NetworkBuffer SubRange(int offset) => SubRange(offset, m_limit - offset);

    /// <summary>Makes the whole window ready to be written again.</summary>
    public void clear() => (m_offset, m_limit) = (0, m_capacity);

    public void reset() => m_offset = 0;

    public void expand() => m_limit = m_capacity;

    /// <summary>After writing: makes what was written ready to be read.</summary>
    public void flip() => (m_limit, m_offset) = (m_offset, 0);

    public void skip(int length) => Take(length);

    public static int varInt32Length(int v) => varInt64Length((uint)v);

    public static int varInt64Length(long v)
    {
        int length = 1;
        for (ulong rest = (ulong)v >> 7; rest != 0; rest >>= 7)
        {
            length++;
        }
        return length;
    }

    public static int varInt32ZigZagLength(int v) => varInt32Length(ZigZag(v));

    /// <summary>64-bit values are never written in zig-zag form.</summary>
    public static int varInt64ZigZagLength(long v) => varInt64Length(v);

    public static int stringLength(string? s)
    {
        int length = string.IsNullOrEmpty(s) ? 0 : Encoding.UTF8.GetByteCount(s);
        return length == 0 ? 1 : length + varInt32Length(length + 1);
    }

    public void writeVarInt32(int v) => writeVarInt64((uint)v);

    public void writeVarInt64(long v)
    {
        ulong rest = (ulong)v;
        while (rest >= 0x80)
        {
            WriteByte((byte)(rest | 0x80));
            rest >>= 7;
        }
        WriteByte((byte)rest);
    }

    public void writeInt32(int v) => writeVarInt32(v);

    public void writeSInt32(int v) => writeVarInt32(ZigZag(v));

    public void writeInt64(long v) => writeVarInt64(v);

    public void writeSInt64(long v) => writeVarInt64(v);

    public void writeFixed32(int v) => BinaryPrimitives.WriteInt32LittleEndian(Take(4), v);

    public void writeFixed64(long v) => BinaryPrimitives.WriteInt64LittleEndian(Take(8), v);

    public void writeFloat(float v) => BinaryPrimitives.WriteSingleLittleEndian(Take(4), v);

    public void writeDouble(double v) => BinaryPrimitives.WriteDoubleLittleEndian(Take(8), v);

    public void writeBool(bool v) => WriteByte(v ? (byte)1 : (byte)0);

    /// <summary>An absent text is written as such, but read back as an empty one.</summary>
    public void writeString(string? s)
    {
        if (s is null)
        {
            writeVarInt32(0);
            return;
        }
        int length = Encoding.UTF8.GetByteCount(s);
        writeVarInt32(length + 1);
        Encoding.UTF8.GetBytes(s, Take(length));
    }

    public void writeID(byte[] id)
    {
        if (id.Length != IdLength)
        {
            throw new IndexOutOfRangeException($"An id has {IdLength} bytes, not {id.Length}");
        }
        id.CopyTo(Take(IdLength));
    }

    public void writeBytes(byte[] source, int offset, int length) => source.AsSpan(offset, length).CopyTo(Take(length));

    public int readVarInt32()
    {
        uint result = 0;
        for (int shift = 0; shift < 35; shift += 7)
        {
            byte next = ReadByte();
            result |= (uint)(next & 0x7F) << shift;
            if (next < 0x80)
            {
                return (int)result;
            }
        }
        throw new IndexOutOfRangeException("A number is longer than 32 bits");
    }

    public long readVarInt64()
    {
        ulong result = 0;
        for (int shift = 0; shift < 70; shift += 7)
        {
            byte next = ReadByte();
            result |= (ulong)(next & 0x7F) << shift;
            if (next < 0x80)
            {
                return (long)result;
            }
        }
        throw new IndexOutOfRangeException("A number is longer than 64 bits");
    }

    public int readInt32() => readVarInt32();

    public int readSInt32()
    {
        uint v = (uint)readVarInt32();
        return (int)(v >> 1) ^ -(int)(v & 1);
    }

    public long readInt64() => readVarInt64();

    public long readSInt64() => readVarInt64();

    public int readFixed32() => BinaryPrimitives.ReadInt32LittleEndian(Take(4));

    public long readFixed64() => BinaryPrimitives.ReadInt64LittleEndian(Take(8));

    public float readFloat() => BinaryPrimitives.ReadSingleLittleEndian(Take(4));

    public double readDouble() => BinaryPrimitives.ReadDoubleLittleEndian(Take(8));

    public bool readBool() => ReadByte() != 0;

    /// <summary>What is no text in between reads as replacement characters.</summary>
    public string readString()
    {
        int length = readVarInt32();
        return length == 0 ? "" : Encoding.UTF8.GetString(Take(length - 1));
    }

    public byte[] readID() => Take(IdLength).ToArray();

    public void readBytes(byte[] destination, int offset, int length) => Take(length).CopyTo(destination.AsSpan(offset, length));

    /// <summary>Reverses the order of four bytes of an array.</summary>
    public static void swizzle4(byte[] array, int offset) => array.AsSpan(offset, 4).Reverse();

    /// <summary>Reverses the order of eight bytes of an array.</summary>
    public static void swizzle8(byte[] array, int offset) => array.AsSpan(offset, 8).Reverse();

    private static int ZigZag(int v) => (v << 1) ^ (v >> 31);

    private static IndexOutOfRangeException Overrun() => new("The data ends too early");

    /// <summary>Moves the position past so many bytes and returns them.</summary>
    private Span<byte> Take(int length)
    {
        if (length < 0 || length > Remaining || m_start < 0 || m_start + m_offset > m_data.Length - length)
        {
            throw Overrun();
        }
        Span<byte> taken = m_data.AsSpan(m_start + m_offset, length);
        m_offset += length;
        return taken;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private byte ReadByte()
    {
        if (m_offset >= m_limit)
        {
            throw Overrun();
        }
        return m_data[m_start + m_offset++];
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private void WriteByte(byte value)
    {
        if (m_offset >= m_limit)
        {
            throw Overrun();
        }
        m_data[m_start + m_offset++] = value;
    }
}
