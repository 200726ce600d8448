namespace Server;

/// <summary>Knows whether anybody plays: a running game keeps its player's folder locked.</summary>
internal sealed class Attendance(GameServer server, string players)
{
    /// <summary>A game takes its time to start, and another one may follow the last.</summary>
    private static readonly TimeSpan s_arrival = TimeSpan.FromMinutes(1), s_patience = TimeSpan.FromSeconds(10);

    /// <summary>Returns ten seconds after the last game has ended, or at once when the server has to stop.</summary>
    public async Task WaitForTheLast()
    {
        try
        {
            await Task.Delay(s_arrival, server.Stopping);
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
    private bool IsAnyonePlaying() => Directory.Exists(players) && Directory.GetFiles(players, "lock", SearchOption.AllDirectories).Any(IsLocked);

    private static bool IsLocked(string file)
    {
        try
        {
            using FileStream free = new(file, FileMode.Open, FileAccess.Read, FileShare.Read);
            return false;
        }
        catch (IOException)
        {
            return true;
        }
    }
}
