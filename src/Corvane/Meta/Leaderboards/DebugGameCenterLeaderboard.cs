using Corvane.Backend;
using Corvane.Data.Drivers;
using Corvane.Platform.Leaderboards;
using Tarvo.Enums;

namespace Corvane.Meta.Leaderboards;

/// <summary>Boards made up on this device, for developers: every state that a board can have, without players and without a server.</summary>
public sealed class DebugGameCenterLeaderboard : GameCenterLeaderboard
{
    /// <summary>From none at all to as long and as foreign as names can be.</summary>
    private static readonly string[] s_names = ["Swift Otter", "", "Mo", "WWWWWWWWWWWWWWWW", "عمر السريع", "Åsa Öberg-Łuc"];

    private readonly Characters[] m_drivers = [.. CharacterDefinition.GetAll().Select(driver => driver.CharacterID)];
    private DateTime m_start = ServerTime.CurrentTime.Date;

    /// <summary>How questions are answered.</summary>
    public enum Answers { AtOnce, Late, Never, Failing }

    public Answers Answering { get; set; }

    /// <summary>How many have a result.</summary>
    public int Players { get; set; } = 400;

    /// <summary>The place of the local player; 0 for none.</summary>
    public int LocalPlace { get; set; } = 17;

    /// <summary>Lets the present round end after so many seconds, and the next one begin.</summary>
    public void EndIn(double seconds) => m_start = ServerTime.CurrentTime.AddSeconds(seconds).AddDays(-7);

    public override bool IsAvailable => true;

    public override void Load(string id, bool isPrevious, LeaderboardPlayerScope scope, int entries, Action<bool, LeaderboardStanding?> callback)
    {
        switch (Answering)
        {
            case Answers.AtOnce:
                callback(true, MakeUp(id, isPrevious, scope, entries));
                break;
            case Answers.Late:
                RoutineUtils.RunRoutine(AnswerLate(() => callback(true, MakeUp(id, isPrevious, scope, entries))));
                break;
            case Answers.Failing:
                callback(false, null);
                break;
        }
    }

    private static System.Collections.IEnumerator AnswerLate(Action answer)
    {
        yield return new WaitForRealSeconds(4);
        answer();
    }

    private LeaderboardStanding MakeUp(string id, bool isPrevious, LeaderboardPlayerScope scope, int entries)
    {
        bool isWeekly = !id.StartsWith("grp.Prestige", StringComparison.Ordinal), isTrial = id.StartsWith("grp.TimeTrial", StringComparison.Ordinal);
        while (isWeekly && ServerTime.CurrentTime >= m_start.AddDays(7))
        {
            m_start = m_start.AddDays(7);
        }
        DateTime start = m_start.AddDays(isPrevious ? -7 : 0);
        int players = scope == LeaderboardPlayerScope.Global ? Players : Math.Min(Players, 3), own = Math.Min(LocalPlace, players);
        return new LeaderboardStanding(
            new Leaderboard(id, "Made up", isWeekly ? LeaderboardType.Recurring : LeaderboardType.Classic, "week", start, isWeekly ? start.AddDays(7) : start, isWeekly ? 604_800 : 0),
            own > 0 ? EntryAt(own) : null,
            [.. Enumerable.Range(1, Math.Min(players, entries)).Select(EntryAt)],
            players);

        LeaderboardEntry EntryAt(int place) => new(
            place == own ? $"{AccountManager.AccountId}" : $"{-place}", s_names[place % s_names.Length], m_drivers[place % m_drivers.Length], place, isTrial ? 11_000 + (37 * place) : 12_345 / place);
    }
}
