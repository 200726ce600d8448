using Corvane.Platform.Leaderboards;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Meta.Leaderboards;

/// <summary>What the game knows of one board.</summary>
/// <param name="identifier">The board.</param>
/// <param name="id">By which the platform names it, without the suffix.</param>
internal sealed class KnownLeaderboard(LeaderboardIdentifier identifier, string id)
{
    public LeaderboardIdentifier Identifier => identifier;

    public string Id => id;

    /// <summary>After a failure a second, then two, four and so on.</summary>
    public RequestPace Pace { get; private set; } = NewPace();

    /// <summary>Somebody wants to see what is new.</summary>
    public bool IsWanted { get; set; }

    public double LastLoad { get; set; }

    /// <summary>The last question had no answer.</summary>
    public bool HasFailed { get; set; }

    public LeaderboardStanding? Standing { get; set; }

    /// <summary>Where the round is driven, and what its places bring.</summary>
    public AppleLeaderboardGetMetadataResult? Metadata { get; set; }

    public AppleLeaderboardGetPlayerDataResult? PlayerData { get; set; }

    /// <summary>The player plays for the first time in this round, and has not looked at the board since; null until the server is asked.</summary>
    public bool? IsNew { get; set; }

    /// <summary>The server has told what the last round has brought, be it nothing.</summary>
    public bool IsRewardKnown { get; set; }

    public LeaderboardRewardData? Reward { get; set; }

    /// <summary>Everything begins from nothing, whatever is still being asked.</summary>
    public void Reset()
    {
        Forget();
        (Pace, IsWanted, LastLoad, HasFailed) = (NewPace(), false, 0, false);
    }

    /// <summary>Another round has begun.</summary>
    public void Forget() => (Standing, Metadata, PlayerData, IsNew, Reward, IsRewardKnown) = (null, null, null, null, null, false);

    private static RequestPace NewPace() => new(1, 60);
}
