namespace Server.Races;

/// <summary>Messages under way, which come out as they arrive.</summary>
internal sealed class Way(Weather weather)
{
    private readonly PriorityQueue<byte[], (long Due, int Order)> m_messages = new();
    private long m_lastDue;
    private int m_order;

    public bool IsEmpty => m_messages.Count == 0;

    /// <param name="message">A frame.</param>
    /// <param name="now">When it sets out.</param>
    /// <param name="isUpdate">Whether it may get lost or be overtaken.</param>
    public void Send(byte[] message, long now, bool isUpdate)
    {
        long due = now + weather.Delay;
        if (!isUpdate)
        {
            m_lastDue = due = Math.Max(due, m_lastDue);
        }
        else if (Random.Shared.NextDouble() < weather.Loss)
        {
            return;
        }
        else
        {
            due += Random.Shared.Next(weather.Jitter + 1);
        }
        m_messages.Enqueue(message, (due, m_order++));
    }

    public byte[]? Receive(long now) => m_messages.TryPeek(out byte[]? message, out (long Due, int) key) && key.Due <= now ? m_messages.Dequeue() : null;
}
