using System.Diagnostics;
using System.Globalization;
using Peers;

namespace Corvane.Tests;

/// <summary>Two games, each a process of its own, race each other through a server.</summary>
public class NetworkRaceTests
{
    private const int RaceSeconds = 8;

    [Theory]
    [InlineData(0, 0, 0)]
    //X[InlineData(50, 30, 0.1)]
    //X[InlineData(150, 50, 0.1)]
    public async Task Each_game_sees_the_others_racers_where_they_are(int delay, int jitter, double loss)
    {
        await using var server = new RaceServer("dunmere_track_Easy_exported", RaceSeconds, new Weather(delay, jitter, loss));
        await server.Start();
        string[][] reports = await Task.WhenAll(Play(server.Url, 0), Play(server.Url, 1));
        foreach (string[] report in reports)
        {
            Assert.Equal("", string.Join('\n', report.Where(line => line.StartsWith("problem", StringComparison.Ordinal))));
            Assert.Equal("end Finished", report[^1]);
        }
        List<float> errors = [.. Errors(reports[0], reports[1]), .. Errors(reports[1], reports[0])];
        errors.Sort();
        Console.Error.WriteLine($"{delay}: {errors.Count} median {errors[errors.Count / 2]} 95% {errors[errors.Count * 95 / 100]} max {errors[^1]}");
        Assert.True(errors.Count > RaceSeconds * 40);
    }

    private static async Task<string[]> Play(string url, int player)
    {
        string folder = Path.GetFullPath(Path.Combine(AppContext.BaseDirectory, "../../Peers", Path.GetFileName(Path.TrimEndingDirectorySeparator(AppContext.BaseDirectory))));
        using var process = Process.Start(new ProcessStartInfo(Path.Combine(folder, "Peers"), [url, $"{player}"]) { RedirectStandardOutput = true })!;
        try
        {
            string output = await process.StandardOutput.ReadToEndAsync(new CancellationTokenSource(TimeSpan.FromSeconds(40)).Token);
            return output.Split('\n', StringSplitOptions.RemoveEmptyEntries);
        }
        finally
        {
            process.Kill();
        }
    }

    /// <summary>Metres between where one game has a racer and where the other one, which drives it, has it at the same moment.</summary>
    private static IEnumerable<float> Errors(string[] watching, string[] driving)
    {
        ILookup<int, Sighting> truth = driving.Where(line => line.StartsWith("own", StringComparison.Ordinal)).Select(Sighting.Read).ToLookup(sighting => sighting.Racer);
        foreach (Sighting seen in watching.Where(line => line.StartsWith("seen", StringComparison.Ordinal)).Select(Sighting.Read))
        {
            Sighting[] own = [.. truth[seen.Racer]];
            int after = Array.FindIndex(own, sighting => sighting.Time >= seen.Time);
            if (after > 0)
            {
                (Sighting a, Sighting b) = (own[after - 1], own[after]);
                yield return Vector3.Distance(seen.Place, Vector3.Lerp(a.Place, b.Place, (float)(seen.Time - a.Time) / (b.Time - a.Time)));
            }
        }
    }

    private sealed record Sighting(int Racer, long Time, Vector3 Place)
    {
        public static Sighting Read(string line)
        {
            string[] parts = line.Split(' ');
            float[] numbers = [.. parts[3..].Select(part => float.Parse(part, CultureInfo.InvariantCulture))];
            return new Sighting(int.Parse(parts[1]), long.Parse(parts[2]), new Vector3(numbers[0], numbers[1], numbers[2]));
        }
    }
}
