using RaceServerAPI;

namespace Server.Races;

internal sealed partial class Race
{
    /// <summary>Milliseconds that the others may still drive after the first player, and after the last one.</summary>
    private const int AfterTheFirst = 30_000, AfterTheLast = 5_000;

    /// <summary>
    /// Milliseconds of the longest frame of a game. What it tells with the time at the end of one is where the racer was before it: within it the racer can have come home.
    /// </summary>
    private const int LongestFrame = 334;

    /// <summary>When the racers of the teams came home. One without a team comes behind them, and drives for no place.</summary>
    private readonly long[] m_finishTimes;

    private readonly Odometer[] m_odometers;

    /// <summary>
    /// When racers came home whose way has not been seen here yet, as their games say, but no earlier than a frame before the latest place on it. They are home as soon as it has: no
    /// player waits for results that never come.
    /// </summary>
    private readonly Dictionary<int, long> m_early = [];

    /// <summary>How every racer did, by session index, once the race has ended.</summary>
    public PlayerResult[] Results { get; private set; } = [];

    /// <summary>Whether a team without a time was still on its way when somebody else came home, after whom nobody drives on for long.</summary>
    public bool IsCutShort(RaceTeam team) => Results.Any(result => !result.Dnf && result.Time <= LastSeen(team.First));

    /// <summary>How long a racer took, in milliseconds, once the race has ended.</summary>
    public long TimeOf(int index) => Results[index].Time - m_startTime;

    /// <summary>Whether the team's leader has crossed the line: from then on its player may go and keeps what the race brings.</summary>
    private bool IsThrough(RaceTeam team) => m_finishTimes[team.First] != 0;

    /// <summary>Whether the team's game has said that its player is at the line. What happens behind it counts for nothing.</summary>
    private bool HasReported(RaceTeam team) => IsThrough(team) || m_early.ContainsKey(team.First);

    private void Finish(RaceTeam team, Finished report, long now)
    {
        int index = report.PlayerIndex;
        if (!HasReported(team))
        {
            team.Statistics.Add(report.Stats, SecondsDriven(now));
        }
        if (index >= 0 && index < m_finishTimes.Length && Drives(team, index) && m_finishTimes[index] == 0 && !m_early.ContainsKey(index))
        {
            // cut off at the present, drivers who come in side by side would have the same time
            m_early[index] = Math.Max(Math.Min(report.RaceTimeMS, now + MostAhead), LastSeen(index) - LongestFrame);
            Expect(index, now);
        }
    }

    /// <summary>Takes a racer in whose game says that it is home, if it can be; else later, at a time at which it was not on its way any more.</summary>
    private void Expect(int index, long now)
    {
        long time = m_early[index];
        if (m_odometers[index].IsThrough(time - m_startTime))
        {
            m_early.Remove(index);
            BringHome(index, time, now);
        }
        else
        {
            m_early[index] = Math.Max(time, LastSeen(index) - LongestFrame);
        }
    }

    /// <summary>The time of the latest place that is known of a racer.</summary>
    private long LastSeen(int index) => m_odometers[index].Last?.Time ?? m_startTime;

    private void BringHome(int index, long time, long now)
    {
        Note(index, time);
        RaceTeam[] players = [.. Setup.Teams.Where(one => one.IsPlaying)];
        if (Array.Exists(players, one => one.First == index))
        {
            long end = Math.Min(m_endTime, now + (Array.TrueForAll(players, one => m_finishTimes[one.First] != 0) ? AfterTheLast : AfterTheFirst));
            if (end < m_endTime)
            {
                m_endTime = end;
                SendAll(new GameStateRunningUpdated { Time = now, EndingTime = end }, now);
            }
        }
    }

    /// <summary>A racer is through. All games hear it at once, also its own, which waits for this to show the results.</summary>
    private void Note(int index, long time)
    {
        m_finishTimes[index] = time;
        m_actions.Add(TellFinish(time, index));
    }

    private static PlayerAction TellFinish(long time, int index) => new() { PlayerIndex = index, ActionType = ActionType.PlayerFinished, Time = time, ActionTime = time };

    /// <summary>
    /// Brings racers home whose game has left, when those see it that are still there and let them drive on by themselves, but no earlier than they were seen on the way. On a road of
    /// unknown length all would have been home since the start: there they wait for the end.
    /// </summary>
    private void CarryOn(long now)
    {
        for (int index = 0; index < m_finishTimes.Length; index++)
        {
            if (m_finishTimes[index] == 0 && IsAlone(index) && ArrivalOf(index, now) is var time && time > m_startTime && time <= now)
            {
                Note(index, Math.Max(time, LastSeen(index)));
            }
        }
    }

    /// <summary>Whether no game drives a racer any more although it is still in the race.</summary>
    private bool IsAlone(int index) => !TeamOf(index).HasLeft && Setup.Teams.Any(team => team.IsGone && Drives(team, index));

    /// <summary>Whether the game that drives a racer is still there. What it keeps silent about brings no racer forward.</summary>
    private bool IsDriven(int index) => Setup.Teams.Any(team => team is { IsComputer: false, IsGone: false } && Drives(team, index));

    /// <summary>When a racer that is still out comes home.</summary>
    private long ArrivalOf(int index, long now) => IsDriven(index) ? m_odometers[index].ArrivalAtPace(m_startTime, now) : m_odometers[index].ArrivalAlone(m_startTime);

    /// <summary>
    /// Places all racers: first those who finished, then those who did not, as they drive, and last those who left. Nobody waits for computer drivers, who get the time to which their
    /// pace leads; only who stands still or is behind a player without a time has none, either. Games go by the times: nobody who finished has a later one than those who did not, and of
    /// two who come in at the same moment the one with the lower index is ahead.
    /// </summary>
    private PlayerResult[] Judge(long now)
    {
        long latest = Math.Max(now, m_finishTimes.Max());                       // the last one may be home by its own clock a little before the server's
        long[] times = [.. m_finishTimes.Select((time, index) => time != 0 ? time : ArrivalOf(index, now))];
        var results = new PlayerResult[times.Length];
        bool areComing = true;
        int place = 0;
        foreach (int index in Enumerable.Range(0, times.Length).OrderBy(index => m_finishTimes[index] != 0 ? 0 : TeamOf(index).HasLeft ? 2 : 1).ThenBy(index => times[index]))
        {
            if (m_finishTimes[index] == 0)
            {
                areComing &= TeamOf(index) is { HasLeft: false } team && (team.IsComputer || index != team.First) && times[index] - now < now - m_startTime;
                times[index] = latest = areComing ? Math.Max(latest + 1, times[index]) : latest;
            }
            results[index] = new PlayerResult { Time = times[index], Dnf = m_finishTimes[index] == 0 && !areComing, Position = place++ };
        }
        return results;
    }

    private RaceTeam TeamOf(int index) => Setup.Teams.First(team => team.Contains(index));
}
