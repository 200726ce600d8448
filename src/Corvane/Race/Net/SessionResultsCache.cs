namespace Corvane.Race.Net;

/// <summary>What a race has brought, kept until home has told it.</summary>
public sealed class SessionResultsCache
{
    /// <summary>The server has told what the race has brought, and the player has not seen it at home yet.</summary>
    public bool ShouldPresent { get; set; }

    /// <summary>Trophies that were won or, below zero, lost.</summary>
    public int TrophyDelta { get; set; }

    public int TicketDelta { get; set; }
}
