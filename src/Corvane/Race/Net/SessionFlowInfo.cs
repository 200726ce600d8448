namespace Corvane.Race.Net;

/// <summary>Where the player is on the way into a race against others.</summary>
/// <param name="DebugStateString">The same in words, for whoever looks into a search that takes too long.</param>
/// <param name="MatchPlayersWaiting">How many seek the same race.</param>
/// <param name="MatchAckCount">How many have confirmed the race that was found.</param>
public readonly record struct SessionFlowInfo(string DebugStateString, int MatchPlayersWaiting = 0, int MatchAckCount = 0)
{
    /// <summary>Before the first answer to a search.</summary>
    public static readonly SessionFlowInfo Idle = new("...");
}
