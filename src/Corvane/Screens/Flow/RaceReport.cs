using System.Globalization;
using Corvane.Backend.Player;
using Corvane.Meta.Economy;
using Corvane.Meta.Roster;
using Corvane.Platform;
using Corvane.Race;
using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Tarvo.Enums;
using Resource = Tarvo.Enums.Resources;

namespace Corvane.Screens.Flow;

/// <summary>Tells analytics of races, in the order in which their receiver reads the values.</summary>
internal static class RaceReport
{
    private const string Unknown = "unknown";

    public static void Start(Session session) => MetricsCollector.RaceStartEvent(
    [
        .. Describe(session),
        Text(session.LocalPlayer?.Trophies ?? -1),
        Text(session.CurrentRunData.MatchmakingTime),
        Text((int)MathF.Round(RaceScene.Road.TotalTrackLength)),
        Text(session.Players.Count(player => player.IsAI)),
        session.LocalPlayer?.CharacterId.GetString() ?? Unknown,
        .. TeamMates(session).Select(driver => driver.GetString()),
    ]);

    /// <param name="session">The race, before it ends.</param>
    /// <param name="didNotFinish">The player has given up.</param>
    public static void Complete(Session session, bool didNotFinish)
    {
        RunData run = session.CurrentRunData;
        int teamPosition = session.RaceMode == RaceMode.Solo4P ? run.LocalPlayerPosition + 1 : run.LocalPlayerPositionData is not null && run.GetWinningTeam() == run.LocalTeam ? 1 : 2;
        MetricsCollector.RaceCompleteEvent(
        [
            .. Describe(session),
            Text(run.TrophyGain),
            Text(ResourceManager.GetResource(Resource.Trophies)),
            Text((int)run.GetTimeFromLeaderMs(run.LocalPlayerPosition)),
            Text(teamPosition),
            Text(run.LocalPlayerPosition + 1),
            Text(run.RingsCollected),
            Text(run.SpeedGateHits),
            didNotFinish ? "true" : "false",
            Text(SessionManager.LastRace?.Coins ?? 0),
            Text(ResourceManager.GetResource(Resource.SoftCurrencyA)),
            session.LocalPlayer?.CharacterId.GetString() ?? Unknown,
            Text(session.LocalPlayer?.CharacterRank + 1 ?? 0),
            .. TeamMates(session).SelectMany(driver => new[] { driver.GetString(), Text(CharactersManager.GetCharacterState(driver).Rank.Level + 1) }),
        ]);
    }

    private static string[] Describe(Session session) => [session.Track?.SceneName ?? Unknown, session.RaceId, session.RaceType.GetString(), session.RaceMode.GetString()];

    /// <summary>The drivers whom the computer drives for the player.</summary>
    private static IEnumerable<Characters> TeamMates(Session session) =>
        session.RaceMode == RaceMode.Team2P ? CharactersManager.Instance!.GetActiveCachedCharacterSlots().Skip(1).Take(2).Select(slot => slot.Character) : [];

    private static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);
}
