using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Meta.Progress;

/// <summary>The boards on which players compare themselves. They belong to a platform's own service; without one there are none.</summary>
public sealed class LeaderboardProvider : ISystem
{
    private readonly Dictionary<LeaderboardIdentifier, int> m_current = [];
    private readonly Dictionary<LeaderboardIdentifier, AppleLeaderboardGetMetadataResult> m_metadata = [];

    /// <summary>Comes when what is known of a board has changed.</summary>
    public FastAction<LeaderboardIdentifier>? OnLeaderboardRefreshed { get; set; }

    /// <summary>Tells the present round of a board, which is another one after each of its ends.</summary>
    public bool TryGetCurrentLeaderboardUniqueId(LeaderboardIdentifier board, out int uniqueId) => m_current.TryGetValue(board, out uniqueId);

    /// <summary>Tells where the present round is driven.</summary>
    public bool TryGetMetadata(LeaderboardIdentifier board, out AppleLeaderboardGetMetadataResult? metadata) => m_metadata.TryGetValue(board, out metadata);
}
