using Quillon.Collections;

namespace Quillon.Graphs;

/// <summary>Who was updated lately by which kind of graph, for a debugger that looks in from elsewhere.</summary>
public static class DebugGraphUserHistory
{
    private static readonly TimeSpan s_removeAfter = TimeSpan.FromSeconds(5);
    private static readonly TimeSpan s_removeCooldown = TimeSpan.FromSeconds(1);
    private static readonly TimeSpan s_discoverRate = TimeSpan.FromSeconds(1);
    private static DateTime s_lastCleanUp;

    /// <summary>Looks for other games in the network, so often from now on; whoever can do so sets it.</summary>
    public static Action<TimeSpan>? Discover { get; set; }

    public static Dictionary<IGraphUser, DateTime> DebugUsers { get; } = [];

    public static Dictionary<string, HashSet<IGraphUser>> GraphDebugUsers { get; } = [];

    public static void UserUpdated(string graphType, IGraphUser user)
    {
        DebugUsers[user] = DateTime.UtcNow;
        GraphDebugUsers.TryGetOrNew(graphType).Add(user);
    }

    /// <summary>Begins to look for the games into which a debugger can look.</summary>
    public static void DiscoverIPs()
    {
        if (Discover is { } discover)
        {
            discover(s_discoverRate);
        }
        else
        {
            QXOutput.LogWarning("Nothing here finds other games in the network.");
        }
    }

    /// <summary>Forgets who was not updated for five seconds or is gone; at most once a second.</summary>
    public static void RemoveStaleUsers()
    {
        DateTime now = DateTime.UtcNow;
        if (now - s_lastCleanUp <= s_removeCooldown)
        {
            return;
        }
        s_lastCleanUp = now;
        foreach (IGraphUser stale in DebugUsers.Where(user => now - user.Value >= s_removeAfter || user.Key is EngineObject gone && !EngineObject.IsAlive(gone)).Select(user => user.Key).ToArray())
        {
            DebugUsers.Remove(stale);
            foreach (HashSet<IGraphUser> users in GraphDebugUsers.Values)
            {
                users.Remove(stale);
            }
        }
    }
}
