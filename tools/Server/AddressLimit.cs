using System.Net;

namespace Server;

/// <summary>How much each address may have in a time. This machine's own may have as much as it likes.</summary>
internal sealed class AddressLimit(int most, TimeSpan time)
{
    private readonly Lock m_lock = new();
    private readonly Dictionary<IPAddress, int> m_taken = [];
    private long m_present;

    /// <summary>Takes one more; false if there is none left.</summary>
    public bool Take(IPAddress? address)
    {
        if (address is null || IPAddress.IsLoopback(address))
        {
            return true;
        }
        lock (m_lock)
        {
            long present = Environment.TickCount64 / (long)time.TotalMilliseconds;
            if (present != m_present)
            {
                m_present = present;
                m_taken.Clear();
            }
            return (m_taken[address] = m_taken.GetValueOrDefault(address) + 1) <= most;
        }
    }
}
