using System.Text;

namespace Quillon.WebSockets;

/// <summary>Reads exact lengths and lines from a stream, and writes to it in the order of the calls. Nothing here throws: results tell.</summary>
internal sealed class AsyncStream(Stream innerStream)
{
    private const int BufferSize = 512;

    /// <summary>A server that never ends its line must not fill the memory.</summary>
    private const int LongestLine = 8192;

    /// <summary>Bytes that came along with a line and are still to be read.</summary>
    private readonly byte[] m_cache = new byte[BufferSize];

    private readonly Lock m_writeLock = new();
    private Task<bool> m_lastWrite = Task.FromResult(true);
    private int m_cacheOffset;
    private int m_cacheLength;

    /// <summary>Fills a buffer and gives its length; less when the stream ended before, and the complement of that when it failed.</summary>
    public async Task<int> Read(Memory<byte> buffer)
    {
        int filled = Math.Min(buffer.Length, m_cacheLength - m_cacheOffset);
        m_cache.AsMemory(m_cacheOffset, filled).CopyTo(buffer);
        m_cacheOffset += filled;
        try
        {
            while (filled < buffer.Length && await innerStream.ReadAsync(buffer[filled..]).ConfigureAwait(false) is > 0 and int read)
            {
                filled += read;
            }
            return filled;
        }
        catch (Exception failure) when (IsBroken(failure))
        {
            return ~filled;
        }
    }

    /// <summary>The text up to the next end of line, or null when none comes or the line is beyond all measure.</summary>
    public async Task<string?> ReadLine()
    {
        var line = new StringBuilder();
        while (line.Length <= LongestLine)
        {
            if (m_cacheOffset == m_cacheLength && !await FillCache().ConfigureAwait(false))
            {
                return null;
            }
            line.Append((char)m_cache[m_cacheOffset++]);
            if (line.Length > 1 && line[^1] == '\n' && line[^2] == '\r')
            {
                return line.ToString(0, line.Length - 2);
            }
        }
        return null;
    }

    /// <summary>Writes once everything before is written. When that fails, so does all that waited behind it.</summary>
    public Task<bool> Write(ReadOnlyMemory<byte> data)
    {
        lock (m_writeLock)
        {
            return m_lastWrite = WriteAfter(m_lastWrite, data);
        }
    }

    public void Close()
    {
        try
        {
            innerStream.Dispose();
        }
        catch (Exception failure) when (IsBroken(failure))
        {
            // it is gone already
        }
    }

    private static bool IsBroken(Exception failure) => failure is IOException or ObjectDisposedException or InvalidOperationException or OperationCanceledException;

    private async Task<bool> WriteAfter(Task<bool> previous, ReadOnlyMemory<byte> data)
    {
        if (!previous.IsCompleted && !await previous.ConfigureAwait(false))
        {
            return false;
        }
        try
        {
            await innerStream.WriteAsync(data).ConfigureAwait(false);
            return true;
        }
        catch (Exception failure) when (IsBroken(failure))
        {
            return false;
        }
    }

    private async Task<bool> FillCache()
    {
        (m_cacheOffset, m_cacheLength) = (0, 0);
        try
        {
            m_cacheLength = await innerStream.ReadAsync(m_cache).ConfigureAwait(false);
        }
        catch (Exception failure) when (IsBroken(failure))
        {
            return false;
        }
        return m_cacheLength > 0;
    }
}
