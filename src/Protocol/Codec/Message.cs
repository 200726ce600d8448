namespace Protocol;

/// <summary>A message that can be written.</summary>
public interface EncodableMessage
{
    int MessageId { get; }

    /// <summary>The size of the body in bytes.</summary>
    int encodedLength();

    /// <summary>Writes the body at the buffer's position.</summary>
    void encode(ref NetworkBuffer buffer);

    /// <summary>A new array that holds exactly the body.</summary>
    byte[] encode();
}

/// <summary>A message that can be read.</summary>
public interface DecodableMessage
{
    /// <summary>Reads a body into this instance; fields that do not occur keep their values.</summary>
    void decodeInto(ref NetworkBuffer buffer);
}

/// <summary>What all generated message classes share.</summary>
public abstract class Message<T> : EncodableMessage, DecodableMessage where T : Message<T>, new()
{
    private static readonly T s_encodeInstance = new();

    /// <summary>Set while the pool has handed this instance out.</summary>
    internal bool IsPoolAcquired { get; set; }

    public abstract int MessageId { get; }

    /// <summary>An instance to fill and encode at once; the next call gives the same one, emptied.</summary>
    public static T GetEncodingInstance()
    {
        s_encodeInstance.Reset();
        return s_encodeInstance;
    }

    /// <summary>An empty instance that goes back with <see cref="PoolRelease"/>.</summary>
    public static T PoolAcquire() => MessagePool<T>.Acquire();

    public static int PoolNumAcquired() => MessagePool<T>.NumAcquired;

    /// <summary>Lets go of all pooled instances and makes room for so many new ones.</summary>
    public static void PoolResize(int poolSize) => MessagePool<T>.Resize(poolSize);

    public static T decode(byte[] data) => decode(data, 0, data.Length);

    public static T decode(byte[] data, int offset, int length)
    {
        var buffer = new NetworkBuffer(data, offset, length);
        return decode(ref buffer);
    }

    public static T decode(ref NetworkBuffer buffer)
    {
        var message = new T();
        message.decodeInto(ref buffer);
        return message;
    }

    /// <summary>Reads a body of so many bytes and nothing beyond it.</summary>
    public static T decode(ref NetworkBuffer buffer, int length)
    {
        NetworkBuffer body = buffer.SubRange(buffer.Offset, length);
        buffer.skip(length);
        return decode(ref body);
    }

    /// <summary>Sets every field to its default.</summary>
    public abstract void Reset();

    public abstract int encodedLength();

    public abstract void encode(ref NetworkBuffer buffer);

    public byte[] encode()
    {
        var body = new byte[encodedLength()];
        var buffer = new NetworkBuffer(body);
        encode(ref buffer);
        return body;
    }

    public abstract void decodeInto(ref NetworkBuffer buffer);

    public void PoolRelease() => MessagePool<T>.Release((T)this);
}
