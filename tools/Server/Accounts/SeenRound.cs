using Tarvo.Enums;

namespace Server.Accounts;

/// <summary>What a player has seen and taken of one round of a board.</summary>
public sealed class SeenRound
{
    public LeaderboardIdentifier Board { get; set; }

    public int UniqueId { get; set; }

    /// <summary>When the player came to know of it.</summary>
    public long Discovered { get; set; }

    /// <summary>The reward that was collected for it; 0 for none yet.</summary>
    public StoreBundles Collected { get; set; }

    /// <summary>What the player has got for taking part in it; 0 for nothing yet.</summary>
    public StoreBundles ForTakingPart { get; set; }
}
