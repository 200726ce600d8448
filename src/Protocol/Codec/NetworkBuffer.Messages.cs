using System.Diagnostics.CodeAnalysis;

namespace Protocol;

/// <summary>What the generated messages need beyond plain values: field indexes, and messages within messages.</summary>
public partial struct NetworkBuffer
{
    /// <summary>An empty message takes a byte to send and a hundred to keep: so many are always fine, and one more for every so many bytes that came.</summary>
    private const int FreeHollowMessages = 500;
    private const int BytesForHollowMessage = 16;

    internal static void require([NotNull] object? value, string field)
    {
        if (value is null)
        {
            throw new NullReferenceException($"The field {field} is required");
        }
    }

    internal static int messageLength(EncodableMessage message)
    {
        int length = message.encodedLength();
        return varInt32Length(length) + length;
    }

    internal void writeMessage(EncodableMessage message)
    {
        writeInt32(message.encodedLength());
        message.encode(ref this);
    }

    internal T readMessage<T>() where T : Message<T>, new() => Message<T>.decode(ref this, readInt32());

    internal static int messageArrayLength(EncodableMessage?[] messages)
    {
        int length = varInt32Length(messages.Length);
        foreach (EncodableMessage? message in messages)
        {
            int own = message?.encodedLength() ?? 0;
            length += message is null ? 1 : varInt32Length(own + 1) + own;
        }
        return length;
    }

    /// <summary>Before each message stands its length plus one; 0 is an absent one.</summary>
    internal void writeMessageArray(EncodableMessage?[] messages)
    {
        writeInt32(messages.Length);
        foreach (EncodableMessage? message in messages)
        {
            writeInt32(message is null ? 0 : message.encodedLength() + 1);
            message?.encode(ref this);
        }
    }

    internal T?[] readMessageArray<T>() where T : Message<T>, new()
    {
        T?[]? messages = null;
        return readMessageArray(ref messages);
    }

    /// <summary>The same into an array of before with its messages, as far as there are enough of them.</summary>
    internal T?[] readMessageArray<T>(ref T?[]? kept) where T : Message<T>, new()
    {
        int count = readCount(1);
        if (kept?.Length != count)
        {
            Array.Resize(ref kept, count);
        }
        for (int i = 0; i < count; i++)
        {
            int length = readInt32();
            if (length == 1 && ++m_hollowMessages > FreeHollowMessages + (m_capacity / BytesForHollowMessage))
            {
                throw Overrun();
            }
            if (length == 0)
            {
                kept[i] = null;
                continue;
            }
            NetworkBuffer body = SubRange(Offset, length - 1);
            skip(length - 1);
            T message = kept[i] ??= new T();
            message.Reset();
            message.decodeInto(ref body);
        }
        return kept;
    }

    internal static int byteFieldLength(byte[] bytes) => varInt32Length(bytes.Length) + bytes.Length;

    internal void writeByteField(byte[] bytes)
    {
        writeInt32(bytes.Length);
        bytes.CopyTo(Take(bytes.Length));
    }

    internal byte[] readByteField() => Take(readInt32()).ToArray();

    /// <summary>Reads the next field's index into <paramref name="previous"/>; false at the end. An index that falls is refused.</summary>
    internal bool readIndex(ref int previous)
    {
        if (Remaining == 0)
        {
            return false;
        }
        int index = readVarInt32();
        if (index < previous)
        {
            throw new IndexOutOfRangeException($"Field {index} follows field {previous}");
        }
        previous = index;
        return true;
    }

    /// <summary>Ends a message at a field that only newer versions know, and refuses one that no version had.</summary>
    internal void skipUnknown(int index, int highest)
    {
        if (index <= highest)
        {
            throw new IndexOutOfRangeException($"There is no field {index}");
        }
        skip(Remaining);
    }

    /// <summary>Ends a message without fields: whatever it holds is newer than this version.</summary>
    internal void readNothing() => skip(Remaining);
}
