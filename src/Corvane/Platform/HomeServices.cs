namespace Corvane.Platform;

/// <summary>What the server of this machine does beside the game itself. Without one all addresses are null: nothing is counted, and no other games are shown.</summary>
public static class HomeServices
{
    /// <summary>Takes the events that the game counts.</summary>
    public static Uri? Receiver { get; private set; }

    /// <summary>Takes by which way the player came, and milestones on it.</summary>
    public static Uri? Attribution { get; private set; }

    /// <summary>Tells of other games.</summary>
    public static Uri? OtherGames { get; private set; }

    /// <summary>The server was found at this address, which may be another one than before; null once there is none any more.</summary>
    public static void Locate(Uri? server) => (Receiver, Attribution, OtherGames) = server is null ? default : (new Uri(server, "/receiver"), new Uri(server, "/attribution"), new Uri(server, "/info"));
}
