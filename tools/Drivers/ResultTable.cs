using System.Globalization;
using Corvane.Data;
using Tarvo.Enums;

/// <summary>Writes races and what they have in common.</summary>
internal static class ResultTable
{
    public static string Line(RaceResult race)
    {
        string order = string.Join(' ', race.Order.Select((racer, place) => string.Create(CultureInfo.InvariantCulture, $"{(place == race.Player ? "*" : "")}{racer.Driver} {racer.Seconds:F1}")));
        return $"{race.Course.SceneName.Split('_')[0],-13}{order}" + (race.Player < 0 ? "" : $"   {race.Boosts} boosts, {race.Hits} hits, {100 * race.Scraping:F0} % scraping");
    }

    public static void Tell(string style, IReadOnlyList<RaceResult> races)
    {
        if (races[0].Player >= 0)
        {
            Console.WriteLine($"\n{style,-14}races  wins   gap/s  place  fourth or worse  last  company  boosts  hits  scraping");
            foreach (IGrouping<Difficulty, RaceResult> level in races.GroupBy(race => race.Course.Difficulty).OrderBy(level => level.First().Course.Difficulty))
            {
                TellPlayer(level.Key.ToString(), [.. level]);
            }
            foreach (IGrouping<string, RaceResult> course in races.GroupBy(race => race.Course.SceneName.Split('_')[0]))
            {
                TellPlayer(course.Key, [.. course]);
            }
            TellPlayer("all", races);
            Console.WriteLine($"the field's time follows the player's by {Correlation(races):F2}");
        }
        Console.WriteLine("\nwins of computer drivers");
        var computers = races.SelectMany(race => race.Order.Where((_, place) => place != race.Player).Select((racer, place) => (racer.Driver, First: place == 0, Behind: racer.Seconds - race.Order.Where((_, i) => i != race.Player).First().Seconds)));
        foreach (var driver in computers.GroupBy(racer => racer.Driver).OrderByDescending(driver => driver.Average(racer => racer.First ? 1 : 0)))
        {
            Console.WriteLine($"{driver.Key,-14}{100 * driver.Average(racer => racer.First ? 1 : 0),5:F0} % of {driver.Count()}, {driver.Average(racer => racer.Behind):F1} s behind the first");
        }
    }

    private static void TellPlayer(string of, IReadOnlyList<RaceResult> races)
    {
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"{of,-14}{races.Count,5}{Percent(race => race.Player == 0),5:F0}%{races.Average(race => race.Gap),8:F1}{races.Average(race => race.Player + 1),7:F1}{Percent(race => race.Player >= 3),16:F0}%"
            + $"{Percent(race => race.Player == 5),5:F0}%{100 * races.Average(race => race.Company),8:F0}%{races.Average(race => race.Boosts),8:F0}{races.Average(race => race.Hits),6:F1}{100 * races.Average(race => race.Scraping),9:F1}%"));

        double Percent(Func<RaceResult, bool> condition) => 100.0 * races.Count(condition) / races.Count;
    }

    /// <summary>How far the others' times follow the player's, courses apart: 1 when they always do, 0 when never.</summary>
    private static double Correlation(IReadOnlyList<RaceResult> races)
    {
        (double Own, double Field)[] times = [.. races.GroupBy(race => race.Course.SceneName).SelectMany(course =>
        {
            double own = course.Average(race => race.Order[race.Player].Seconds), field = course.Average(race => race.FieldSeconds);
            return course.Select(race => (race.Order[race.Player].Seconds - own, race.FieldSeconds - field));
        })];
        return times.Sum(time => time.Own * time.Field) / Math.Max(1e-9, Math.Sqrt(times.Sum(time => time.Own * time.Own) * times.Sum(time => time.Field * time.Field)));
    }
}
