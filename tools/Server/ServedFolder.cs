using Server.Accounts;

namespace Server;

/// <summary>The right to serve a folder. One program at a time has it, and games find that one by the address that lies there.</summary>
internal sealed class ServedFolder : IDisposable
{
    /// <summary>A game that looks whether anybody serves, and where, holds the lock and the address for a moment.</summary>
    private const int Attempts = 10, PauseBetweenAttempts = 20;

    private readonly string m_address;
    private readonly FileStream m_lock;

    private ServedFolder(string folder, FileStream open) => (m_address, m_lock) = (Path.Combine(folder, "address"), open);

    /// <summary>What the gatekeeper's answer repeats, so that games know this server from another one at the same port.</summary>
    public string Word { get; } = AccountStore.MakeSecret();

    /// <summary>The port of the server that had the folder last; null for none.</summary>
    public int? LastPort => File.Exists(m_address) && Uri.TryCreate(File.ReadLines(m_address).FirstOrDefault(), UriKind.Absolute, out Uri? last) ? last.Port : null;

    /// <summary>Takes the folder; null when another program serves it.</summary>
    public static ServedFolder? Take(string folder)
    {
        Directory.CreateDirectory(folder);
        for (int attempt = 1; ; attempt++)
        {
            try
            {
                return new ServedFolder(folder, new FileStream(Path.Combine(folder, "serving"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None));
            }
            catch (IOException) when (attempt < Attempts)
            {
                Thread.Sleep(PauseBetweenAttempts);
            }
            catch (IOException)
            {
                return null;
            }
        }
    }

    /// <summary>Lets games know where the server is.</summary>
    public void Announce(string url)
    {
        string beside = m_address + ".next";
        File.WriteAllLines(beside, [url, Word]);
        for (int attempt = 1; ; attempt++)
        {
            try
            {
                File.Move(beside, m_address, overwrite: true);
                return;
            }
            catch (Exception failure) when (failure is IOException or UnauthorizedAccessException && attempt < Attempts)
            {
                Thread.Sleep(PauseBetweenAttempts);                         // Windows replaces no file that somebody reads
            }
        }
    }

    public void Dispose() => m_lock.Dispose();
}
