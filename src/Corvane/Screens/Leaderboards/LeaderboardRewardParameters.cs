using Corvane.Localisation;
using Corvane.Ui.Framework;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Screens.Leaderboards;

/// <summary>What some places of a board bring.</summary>
/// <param name="reward">As the server tells it.</param>
/// <param name="rank">The player's own place; 0 for none.</param>
public sealed class LeaderboardRewardParameters(AppleLeaderboardRewardInfo reward, long rank) : ViewParameters
{
    public StoreBundles Bundle => reward.Bundle;

    /// <summary>The places, such as "4 to 100".</summary>
    public string Places { get; } = StringTable.GetString(reward.StringId, reward.MinRange, reward.MaxRange);

    /// <summary>The same in a sentence.</summary>
    public string ForPlaces => reward.MaxRange > 0 ? StringTable.GetString("LABEL_BOARD_FOR_PLACES", Places) : Places;

    /// <summary>As things stand, the player gets it.</summary>
    public bool IsOwn { get; } = rank >= reward.MinRange && (rank <= reward.MaxRange || reward.MaxRange == 0) && rank > 0;
}
