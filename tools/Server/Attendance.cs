namespace Server;

/// <summary>Knows whether anybody plays: a running game keeps its player's folder locked.</summary>
/// <param name="server">Which it keeps.</param>
/// <param name="folder">Of the server. It lies in that of the first player, and holds those of all others.</param>
internal sealed class Attendance(GameServer server, string folder)
{
    /// <summary>Another game may follow the last.</summary>
    private static readonly TimeSpan s_patience = TimeSpan.FromSeconds(10);

    private readonly string m_first = Path.Combine(folder, "..", "lock"), m_others = Path.Combine(folder, "players");

    /// <summary>Returns ten seconds after the last game has ended, or at once when the server has to stop.</summary>
    public async Task WaitForTheLast()
    {
        try
        {
            do
            {
                await Task.Delay(s_patience, server.Stopping);
            }
            while (DateTime.UtcNow - server.LastCall < s_patience || IsAnyonePlaying());
        }
        catch (OperationCanceledException)
        {
            // whoever still plays is told by their game
        }
    }

    /// <summary>Looking at a lock takes it for a moment, which a game that starts just then would notice: so this is asked only when all is quiet.</summary>
    private bool IsAnyonePlaying() =>
        IsLocked(m_first) || (Directory.Exists(m_others) && Directory.GetDirectories(m_others).Any(player => IsLocked(Path.Combine(player, "lock"))));

    private static bool IsLocked(string file)
    {
        try
        {
            using FileStream free = new(file, FileMode.Open, FileAccess.Read, FileShare.Read);
            return false;
        }
        catch (Exception nothing) when (nothing is FileNotFoundException or DirectoryNotFoundException)
        {
            return false;
        }
        catch (IOException)
        {
            return true;
        }
    }
}
