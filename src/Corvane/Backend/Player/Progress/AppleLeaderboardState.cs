using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Backend.Player;

/// <summary>The player's entries in one of the platform's leaderboards.</summary>
public sealed class AppleLeaderboardState : StateValueContainer<AppleLeaderboard>
{
    private readonly string? m_name;

    public AppleLeaderboardState(AppleLeaderboard record)
    {
        m_name = record.Type;
        Type = Enum.TryParse(record.Type, out LeaderboardIdentifier type) ? type : 0;
        Value = [.. record.Value?.OfType<AppleLeaderboardEntry>() ?? []];
    }

    /// <summary>Hears the new entries whenever the local player's change.</summary>
    public static FastAction<LeaderboardIdentifier, IReadOnlyList<AppleLeaderboardEntry>>? OnAppleLeaderboardChanged { get; set; }

    /// <summary>0 for a board that this game does not know.</summary>
    public LeaderboardIdentifier Type { get; }

    public IReadOnlyList<AppleLeaderboardEntry> Value { get; private set; }

    public override void IngestUpdate(AppleLeaderboard record, UpdateOperations operation, bool reverse)
    {
        if (operation.Sets(reverse))
        {
            Value = [.. record.Value?.OfType<AppleLeaderboardEntry>() ?? []];
            OnAppleLeaderboardChanged.Invoke(Type, Value);
        }
    }

    public override AppleLeaderboard ToRecord() => new() { Type = m_name, Value = [.. Value] };
}
