using Protocol;

namespace Peers;

/// <summary>Writes the frames that only a server sends, which the game itself can only read.</summary>
internal sealed class FrameWriter
{
    private NetworkBuffer m_buffer = new(new byte[64 * 1024]);

    public FrameWriter(int? messageId = null)
    {
        if (messageId is { } id)
        {
            m_buffer.writeVarInt32(id);
        }
    }

    public byte[] ToArray()
    {
        var frame = new byte[m_buffer.Offset];
        m_buffer.reset();
        m_buffer.readBytes(frame, 0, frame.Length);
        return frame;
    }

    /// <summary>All of a message that the game writes, too.</summary>
    public FrameWriter Body(EncodableMessage message)
    {
        message.encode(ref m_buffer);
        return this;
    }

    /// <summary>A number of 32 bits, or an enumeration's value.</summary>
    public FrameWriter Number(int index, int value)
    {
        m_buffer.writeVarInt32(index);
        m_buffer.writeInt32(value);
        return this;
    }

    public FrameWriter Number(int index, long value)
    {
        m_buffer.writeVarInt32(index);
        m_buffer.writeInt64(value);
        return this;
    }

    public FrameWriter Text(int index, string value)
    {
        m_buffer.writeVarInt32(index);
        m_buffer.writeString(value);
        return this;
    }

    /// <summary>A true value; false is left out.</summary>
    public FrameWriter Flag(int index)
    {
        m_buffer.writeVarInt32(index);
        return this;
    }

    public FrameWriter Numbers(int index, int[] values)
    {
        m_buffer.writeVarInt32(index);
        m_buffer.writeInt32Array(values);
        return this;
    }

    public FrameWriter Record(int index, byte[] body)
    {
        m_buffer.writeVarInt32(index);
        m_buffer.writeVarInt32(body.Length);
        m_buffer.writeBytes(body, 0, body.Length);
        return this;
    }

    public FrameWriter Records(int index, IEnumerable<byte[]> bodies)
    {
        byte[][] all = [.. bodies];
        m_buffer.writeVarInt32(index);
        m_buffer.writeVarInt32(all.Length);
        foreach (byte[] body in all)
        {
            m_buffer.writeVarInt32(body.Length + 1);
            m_buffer.writeBytes(body, 0, body.Length);
        }
        return this;
    }
}
