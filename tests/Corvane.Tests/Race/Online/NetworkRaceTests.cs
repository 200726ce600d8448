using System.Diagnostics;
using System.Globalization;
using RaceServerAPI;
using Server;
using Server.Races;
using Tarvo.Enums;
using Xunit.Sdk;

namespace Corvane.Tests;

using Race = Server.Races.Race;

/// <summary>Two games, each a process of its own, race each other through a server.</summary>
public sealed class NetworkRaceTests : IDisposable
{
    private const int RaceSeconds = 7;

    /// <summary>With fewer moments to judge, the machine was too busy to tell.</summary>
    private const int EnoughMoments = 250;
    private const int Aftermath = 500;

    /// <summary>A busy machine may spoil the times of a race, a fault spoils those of all.</summary>
    private const int Races = 5;

    /// <summary>Milliseconds in which a busy machine has started a game.</summary>
    private const int SlowestStart = 120_000;

    /// <summary>Whoever belongs to no team comes behind both.</summary>
    private const int Leader = 6;

    /// <summary>Of the twelve that can.</summary>
    private const int PowerUpsThatStrike = 8;
    private const string Track = "dunmere_track_Easy_exported";

    private readonly string m_folder = Directory.CreateTempSubdirectory("server").FullName;

    /// <summary>How many games have said that they, or their server, stood still for seconds.</summary>
    private int m_heldUp;

    public void Dispose() => Directory.Delete(m_folder, recursive: true);

    [Fact]
    public async Task Each_game_sees_the_others_racers_where_they_are_whatever_the_way_is_like()
    {
        await Task.WhenAll(
            Compare(new Weather(), 2),
            Compare(new Weather(Delay: 50, Jitter: 30, Loss: 0.1), 3),
            Compare(new Weather(Delay: 150, Jitter: 50, Loss: 0.1), 6));
    }

    [Fact]
    public Task A_broken_connection_comes_back_and_rubbish_does_no_harm() => RepeatIfHeldUp(async () =>
    {
        await using GameServer server = await GameServer.Start(m_folder);
        server.Races.Weather = new Weather(Rubbish: true);
        Race race = Open(server, 2 * RaceSeconds);
        Task<string[][]> games = Task.WhenAll(Play(server.Races.Url, "0"), Play(server.Races.Url, "1"));
        while (!race.IsRunning && !games.IsCompleted)
        {
            await Task.Delay(100, TestContext.Current.CancellationToken);
        }
        await Task.Delay(1500, TestContext.Current.CancellationToken);
        server.Races.DropAll();
        Assert.All(await games, AssertFinished);
        Assert.Equal(2, race.Reconnections);
    });

    /// <summary>What a game says meanwhile, or is told, is lost. Nobody waits for it a minute, or drives where the others do not see him.</summary>
    [Fact]
    public Task Whose_connection_breaks_at_each_step_to_the_start_is_in_the_race_all_the_same() => RepeatIfHeldUp(async () =>
    {
        await using GameServer server = await GameServer.Start(m_folder);
        server.Races.Weather = new Weather(Delay: 60);
        Race race = Open(server, 5);
        HashSet<string> steps = ["step Race:SendLoaded", "step Race:OnEnterSynchronizing", "step Race:OnEnterStarting"];
        string[][] reports = await Task.WhenAll(
            Play(server.Races.Url, line =>
            {
                if (steps.Remove(line))                                         // it says once more that it has loaded
                {
                    race.Setup.Teams[0].Link?.Abort();
                }
            }, "0"),
            Play(server.Races.Url, "1"));
        Assert.All(reports, AssertFinished);
        Assert.All(reports, report => Assert.Equal(6, CountRacers(report, "own", "seen")));
        Assert.NotEqual(0, race.Reconnections);
    });

    [Fact]
    public Task Players_who_meet_in_a_lobby_race_each_other() => RepeatIfHeldUp(async () =>
    {
        await using GameServer server = await GameServer.Start(m_folder);
        (server.Races.HasRoom, server.Races.Longest) = (true, 4000);
        string[][] reports = await Task.WhenAll(Play(server.Races.Url, "host"), Play(server.Races.Url, "guest"));
        Assert.All(reports, AssertFinished);

        // nobody was through, and both games still show the same order
        Assert.Equal(reports[0][^2], reports[1][^2]);
    });

    [Fact]
    public Task Against_a_computer_the_players_game_drives_all() => RepeatIfHeldUp(async () =>
    {
        await using GameServer server = await GameServer.Start(m_folder);
        PlayerInformation[] rivals = Racers.Invent(server.Game, server.Chance, server.Game.MakeOfflinePlayer(), 3, []);
        server.Races.Open(new RaceSetup { Id = "race", Track = Track, Patience = SlowestStart, Countdown = 1500, Longest = 3000, Teams = [server.Races.MakeTeam(0, "Player", 3, "0"), new RaceTeam(0, isComputer: true, rivals)] });
        string[] report = await Play(server.Races.Url, "0");
        AssertFinished(report);
        Assert.DoesNotContain(report, line => line.StartsWith("problem", StringComparison.Ordinal));
        Assert.Equal(6, CountRacers(report, "own"));
    });

    /// <summary>On the way from game to game something always goes past: a barrier stands between, or a victim was quicker.</summary>
    [Fact]
    public async Task Attacks_of_one_game_strike_the_racers_of_the_other()
    {
        HashSet<string> aimed = [];                                        // of all races: a slow frame may be longer than the flight of a shot
        await Repeat(() => Attack(aimed));
    }

    private async Task<string> Attack(HashSet<string> aimed)
    {
        await using GameServer server = await GameServer.Start(m_folder);
        server.Races.Weather = new Weather(Delay: 25, Jitter: 100, Loss: 0.02);
        Open(server, 19);
        string[][] reports = await Task.WhenAll(Play(server.Races.Url, "0", "attack"), Play(server.Races.Url, "1", "suffer"));
        Assert.All(reports, AssertFinished);
        string[] struck = [.. reports[1].Where(line => line.StartsWith("struck", StringComparison.Ordinal))];
        aimed.UnionWith(reports[1].Where(line => line.StartsWith("aimed", StringComparison.Ordinal)));
        string[] hits = [.. reports.Select(report => string.Join('\n', report.Where(line => line.StartsWith("hit", StringComparison.Ordinal)).Order()))];
        return struck.Length < PowerUpsThatStrike ? $"only these:\n{string.Join('\n', struck)}"
            : !aimed.Contains("aimed ProjectileHoming") || !aimed.Contains("aimed ProjectileLaser") ? "nobody is warned of what is aimed at him"
            : hits[0] != hits[1] ? $"one game:\n{hits[0]}\nthe other:\n{hits[1]}" : "";
    }

    /// <summary>Lets games race again if something was wrong: on a busy machine they may come too late for each other, but not each time.</summary>
    private async Task Repeat(Func<Task<string>> race)
    {
        string wrong = "";
        for (int races = 0; races == 0 || (wrong.Length > 0 && races < Races); races++)
        {
            await RepeatIfHeldUp(async () => wrong = await race());
        }
        Assert.Equal("", wrong);
    }

    /// <summary>A game that stands still for some six seconds may be out of its race, and rightly so. Only that is an excuse here: rubbish is drawn by lot, and what harm it does need not come again.</summary>
    private async Task RepeatIfHeldUp(Func<Task> race)
    {
        for (int races = 1; ; races++)
        {
            int before = m_heldUp;
            try
            {
                await race();
                return;
            }
            catch (XunitException failure) when (m_heldUp > before && races < Races)
            {
                TestContext.Current.TestOutputHelper?.WriteLine($"Held up: {failure.Message}");
            }
        }
    }

    /// <summary>Why a game did not come to the end stands in the last things that it has said.</summary>
    private static void AssertFinished(string[] report) =>
        Assert.True(report.Contains("end Finished"), string.Join('\n', report.Where(line => line.Split(' ')[0] is "problem" or "step" or "held" or "end").TakeLast(8)));

    /// <param name="weather">What the way is like.</param>
    /// <param name="tolerance">Metres by which a racer may usually be elsewhere than it is seen.</param>
    private Task Compare(Weather weather, float tolerance) => Repeat(() => Measure(weather, tolerance));

    /// <summary>Lets two games race, and tells what one of them did not see, or how far they disagree if that is too much.</summary>
    private async Task<string> Measure(Weather weather, float tolerance)
    {
        await using GameServer server = await GameServer.Start(m_folder);
        server.Races.Weather = weather;
        Race race = Open(server, RaceSeconds, GameplayModifier.SlipstreamMayhem);
        string[][] reports = await Task.WhenAll(Play(server.Races.Url, "0"), Play(server.Races.Url, "1"));
        foreach (string[] report in reports)
        {
            Assert.Equal("", string.Join('\n', report.Where(line => line.StartsWith("problem", StringComparison.Ordinal))));
            AssertFinished(report);
        }
        string[][] firing = [.. reports.Select(report => report.Where(line => line.StartsWith("fires", StringComparison.Ordinal)).Select(line => line[..7]).Except([$"fires {Leader}"]).Order().ToArray())];
        if (firing.Any(racers => racers.Length != 6) || race.Actions[ActionType.PowerupProjectileFire] < 6)
        {
            return $"{weather}: one game saw {string.Join(", ", firing[0])}, the other {string.Join(", ", firing[1])}";
        }
        if (!reports[1].Contains($"drawn {Leader - 1}"))
        {
            return $"{weather}: nobody is in the leader's slipstream";
        }
        long[] stalls = [.. server.Races.Stalls, .. reports.SelectMany(report => report).Where(line => line.StartsWith("stall", StringComparison.Ordinal)).Select(line => long.Parse(line[6..]))];
        (int Racer, float Metres)[] errors = [.. Errors(reports[0], reports[1], stalls).Concat(Errors(reports[1], reports[0], stalls)).OrderBy(error => error.Metres)];
        foreach ((int Racer, float Metres)[] some in new[] { errors, [.. errors.Where(error => error.Racer == Leader)] })
        {
            if (errors.Length >= EnoughMoments && some[some.Length / 2].Metres >= tolerance)
            {
                return $"{weather}: {some[some.Length / 2]} in {some.Length} moments";
            }
        }
        return "";
    }

    /// <summary>A race of two players who need no accounts.</summary>
    private static Race Open(GameServer server, int seconds, params GameplayModifier[] modifiers) => server.Races.Open(new RaceSetup
    {
        Id = "race",
        Modifiers = modifiers,
        Leader = Racers.FindLeader(server.Game, modifiers),
        Track = Track,
        Patience = SlowestStart,
        Countdown = 1500,
        Longest = seconds * 1000,
        Teams = [.. new[] { "0", "1" }.Select(token => server.Races.MakeTeam(0, $"Player {token}", 3, token))],
    });

    /// <summary>Another game enters a race on a server.</summary>
    internal static Process Begin(string url, params string[] role)
    {
        string configuration = Path.GetFileName(Path.TrimEndingDirectorySeparator(AppContext.BaseDirectory));
        string program = Path.GetFullPath(Path.Combine(AppContext.BaseDirectory, "../../Peers", configuration, "Peers"));
        return Process.Start(new ProcessStartInfo(program, [url, .. role]) { RedirectStandardOutput = true })!;
    }

    private static int CountRacers(string[] report, params string[] kinds) => report.Select(line => line.Split(' ')).Where(parts => kinds.Contains(parts[0])).Select(parts => parts[1]).Distinct().Count();

    private Task<string[]> Play(string url, params string[] role) => Play(url, _ => { }, role);

    /// <param name="url">The race server.</param>
    /// <param name="hear">Gets each line of the game's report as it comes.</param>
    /// <param name="role">What the game does there.</param>
    private async Task<string[]> Play(string url, Action<string> hear, params string[] role)
    {
        using Process process = Begin(url, role);
        using var patience = new CancellationTokenSource(TimeSpan.FromMinutes(5));
        try
        {
            List<string> report = [];
            while (await process.StandardOutput.ReadLineAsync(patience.Token) is { } line)
            {
                report.Add(line);
                hear(line);
            }
            Interlocked.Add(ref m_heldUp, report.Count(line => line == "held up"));
            return [.. report];
        }
        finally
        {
            process.Kill();
        }
    }

    /// <summary>
    /// Metres between where one game has a racer and where the other one, which drives it, has it at the same moment. Moments soon after
    /// this machine was too busy do not count.
    /// </summary>
    private static IEnumerable<(int Racer, float Metres)> Errors(string[] watching, string[] driving, long[] stalls)
    {
        ILookup<int, Sighting> truth = Sighting.ReadAll(driving, "own").ToLookup(sighting => sighting.Racer);
        foreach (Sighting seen in Sighting.ReadAll(watching, "seen"))
        {
            Sighting[] own = [.. truth[seen.Racer]];
            int after = Array.FindIndex(own, sighting => sighting.Time >= seen.Time);
            if (after > 0 && !stalls.Any(stall => seen.Time - stall is > -100 and < Aftermath))
            {
                (Sighting a, Sighting b) = (own[after - 1], own[after]);
                yield return (seen.Racer, Vector3.Distance(seen.Place, Vector3.Lerp(a.Place, b.Place, (float)(seen.Time - a.Time) / (b.Time - a.Time))));
            }
        }
    }

    private sealed record Sighting(int Racer, long Time, Vector3 Place)
    {
        public static IEnumerable<Sighting> ReadAll(string[] report, string kind) =>
            from line in report
            where line.StartsWith(kind, StringComparison.Ordinal)
            let parts = line.Split(' ')
            select new Sighting(int.Parse(parts[1]), long.Parse(parts[2]), new Vector3(Number(parts[3]), Number(parts[4]), Number(parts[5])));

        private static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
    }
}
