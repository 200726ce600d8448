using System.Globalization;
using Corvane.Backend;
using Corvane.Backend.Player;
using Corvane.Localisation;
using Corvane.Meta.Leaderboards;
using Corvane.Meta.Roster;
using Corvane.Platform.Leaderboards;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Leaderboards;

/// <summary>A line of a board, ready to be shown.</summary>
public sealed class LeaderboardEntryUIData(LeaderboardIdentifier board, LeaderboardEntry entry) : ViewParameters
{
    public LeaderboardEntry Entry => entry;

    public bool IsLocalPlayer { get; private init; }

    public string FormattedRank { get; } = entry.Rank > 0 ? Format(entry.Rank) : StringTable.GetString(Strings.LABEL_NA);

    public string FormattedScore { get; } = FormatScore(board, entry.Score);

    public string PlayerDisplayName { get; } = entry.DisplayName.Length > 0 ? entry.DisplayName : StringTable.GetString(Strings.LABEL_PLAYER_NAME_UNKNOWN_SHORT);

    /// <summary>All lines of a board, of which one may be the local player's.</summary>
    public static IReadOnlyList<LeaderboardEntryUIData> ForAll(LeaderboardIdentifier board, LeaderboardStanding? standing) =>
        [.. (standing?.Entries ?? []).Select(entry => entry.PlayerId == standing!.Own?.PlayerId ? ForLocalPlayer(board, entry) : new LeaderboardEntryUIData(board, entry))];

    /// <summary>The local player's line, also without a result. The board may not have heard of a new name or driver yet.</summary>
    public static LeaderboardEntryUIData ForLocalPlayer(LeaderboardIdentifier board, LeaderboardEntry? entry)
    {
        Characters driver = CharactersManager.Instance!.GetCachedCharacterSlots(CharactersManager.PlayerLoadout)[0].Character;
        string name = PlayerStateManager.Instance!.LocalPlayerState.PlayerName;
        return new LeaderboardEntryUIData(board, new LeaderboardEntry($"{AccountManager.AccountId}", name, driver, entry?.Rank ?? 0, entry?.Score ?? 0)) { IsLocalPlayer = true };
    }

    /// <summary>A result as players read it; a dash for none.</summary>
    public static string FormatScore(LeaderboardIdentifier board, long score) => score <= 0 ? StringTable.GetString(Strings.LABEL_NA)
        : board == LeaderboardIdentifier.TimeTrial ? TimeFormatting.LocaliseTimeTrialRaceDuration(TimeToBeat.FromScore(score)!.Value)
        : Format(score);

    private static string Format(long number) => number.ToString("n0", CultureInfo.CurrentCulture);
}
