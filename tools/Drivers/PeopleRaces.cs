using System.Diagnostics;
using System.Globalization;
using ClientDataApi;
using RaceServerAPI;
using Server;
using Server.Races;
using Tarvo.Enums;

/// <summary>Lets people race each other in the first league: each plays in a program of its own, in real time, and a server decides as it always does.</summary>
internal static class PeopleRaces
{
    /// <summary>So many people race at the same time, in whatever races: in real time each takes this machine little.</summary>
    private const int MostPeople = 8;

    /// <summary>Drives so many races and tells how those of each style did in them. Where two race, each has two computer drivers as mates.</summary>
    public static async Task Drive(string[] styles, int races)
    {
        string folder = PassingFolder.Make();
        await using GameServer server = await GameServer.Start(folder);
        server.Stopping.Register(static () => Environment.Exit(130));        // it takes Ctrl+C from this program
        TierDefinition league = server.Game.Definitions.Tiers!.First(tier => tier!.Tier == Tiers.Tier0)!;
        using var room = new SemaphoreSlim(Math.Max(1, MostPeople / styles.Length));
        PlayerResult[][] results = await Task.WhenAll(Enumerable.Range(0, races).Select(async number =>
        {
            await room.WaitAsync();
            try
            {
                return await Drive(server, folder, league, styles, number);
            }
            finally
            {
                room.Release();
            }
        }));
        Tell(styles, [.. results.Where(race => race.Length > 0)]);
    }

    private static async Task<PlayerResult[]> Drive(GameServer server, string folder, TierDefinition league, string[] styles, int number)
    {
        int drivers = styles.Length > 2 ? 1 : 3;
        Tracks course = league.TracksInRotation![number % league.TracksInRotation.Length];
        string scene = server.Game.Definitions.Tracks!.First(track => track!.Track == course)!.SceneName!;
        Process[] people = [.. styles.Select(style => Process.Start(new ProcessStartInfo(Environment.ProcessPath!, ["person", server.Races.Url, style, folder]) { RedirectStandardInput = true, RedirectStandardOutput = true })!)];
        await Task.WhenAll(people.Select(one => one.StandardOutput.ReadLineAsync()));              // a race waits for nobody whose game still loads
        RaceTeam[] teams = [.. styles.Select(style => server.Races.MakeTeam(0, style, drivers))];
        Race race = server.Races.Open(new RaceSetup
        {
            Track = scene,
            Laps = league.LeagueRaceLaps,
            Mode = styles.Length > 2 ? RaceMode.Solo4P : RaceMode.Team2P,
            Teams = teams,
        });
        foreach ((Process one, RaceTeam team) in people.Zip(teams))
        {
            await one.StandardInput.WriteLineAsync($"{race.Setup.Id} {team.Token}");
        }
        await Task.WhenAll(people.Select(one => one.WaitForExitAsync()));
        Console.WriteLine($"{scene.Split('_')[0],-13}{string.Join(' ', race.Results.Select((result, index) => (result, index)).OrderBy(one => one.result.Position).Select(one => string.Create(CultureInfo.InvariantCulture, $"{NameOf(one.index)} {race.TimeOf(one.index) / 1000.0:F1}")))}");
        return [.. race.Results.Where((_, index) => index % drivers == 0)];

        string NameOf(int index) => index % drivers == 0 ? "*" + styles[index / drivers] : "computer";
    }

    private static void Tell(string[] styles, PlayerResult[][] races)
    {
        Console.WriteLine("\npeople       races  wins  place  behind the best of them/s");
        for (int i = 0; i < styles.Length; i++)
        {
            PlayerResult[] own = [.. races.Select(race => race[i])];
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
                $"{styles[i],-13}{own.Length,5}{100.0 * own.Count(one => one.Position == 0) / own.Length,5:F0}%{1 + own.Average(one => one.Position),7:F1}{races.Average(race => race[i].Time - race.Min(one => one.Time)) / 1000,8:F1}"));
        }
    }
}
