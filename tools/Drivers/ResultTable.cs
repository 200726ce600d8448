/// <summary>Writes races and what they have in common.</summary>
internal static class ResultTable
{
    /// <summary>Names the racers as they came in: * is the player, ^ the rivals' leader.</summary>
    public static void Line(RaceResult race) => Console.WriteLine(
        $"{race.CourseName,-13}{string.Join(' ', race.Order.Select(racer => $"{(racer.IsPlayer ? "*" : racer.LeadsRivals ? "^" : "")}{racer.Driver} {racer.Seconds:F1}"))}");

    public static void Tell(string style, IReadOnlyList<RaceResult> races)
    {
        if (races[0].Player is not null)
        {
            Console.WriteLine($"\n{style,-13}races  wins  team  place   gap/s  fourth or worse  last  company  left behind");
            TellGroups(races, TellPlayer);
            Console.WriteLine($"the others' times follow the player's by {Correlation(races):F2}");
            TellLeads(races);
            Console.WriteLine($"\n{style,-13}  seconds  boosts  pads  hits  places a hit  crashes  scraping  slipstream  rings  event");
            TellGroups(races, (of, group) => TellDriving(of, [.. group.Select(race => race.Player!)]));
        }
        TellPlayersDrivers(races);
        Console.WriteLine("\ncomputers      seconds  boosts  pads  hits  places a hit  crashes  scraping  slipstream");
        TellGroups(races, (of, group) => TellDriving(of, [.. group.SelectMany(race => race.Computers)]));
        TellComputers(races);
    }

    private static void TellGroups(IReadOnlyList<RaceResult> races, Action<string, IReadOnlyList<RaceResult>> tell)
    {
        foreach (IGrouping<string, RaceResult> group in races.GroupBy(race => race.CourseName).Concat(races.GroupBy(race => race.Course.Difficulty.ToString())))
        {
            tell(group.Key, [.. group]);
        }
        tell("all", races);
    }

    private static void TellPlayer(string of, IReadOnlyList<RaceResult> races) => Console.WriteLine(
        $"{of,-13}{races.Count,5}{Percent(races, race => race.PlayerPlace == 0),5:F0}%{Percent(races, race => race.PlayersTeamWins),5:F0}%{1 + races.Average(race => race.PlayerPlace),7:F1}{races.Average(race => race.Gap),8:F1}{Percent(races, race => race.PlayerPlace >= 3),16:F0}%"
        + $"{Percent(races, race => race.PlayerPlace == 5),5:F0}%{100 * races.Average(race => race.Player!.Company),8:F0}%{100 * races.Average(race => race.Player!.LeftBehind),12:F0}%");

    /// <summary>Whether a lead is worth driving for.</summary>
    private static void TellLeads(IReadOnlyList<RaceResult> races)
    {
        RaceResult[] won = [.. races.Where(race => race.PlayerPlace == 0)], led = [.. races.Where(race => race.Player!.LeadBeforeLastLap >= 3)];
        Console.WriteLine($"first to last {races.Average(race => race.Order.Max(racer => racer.Seconds) - race.Order.Min(racer => racer.Seconds)):F1} s;"
            + $" wins by 2 to 5 s {(won.Length == 0 ? 0 : Percent(won, race => race.Gap is <= -2 and >= -5)):F0}%, by more {(won.Length == 0 ? 0 : Percent(won, race => race.Gap < -5)):F0}%;"
            + $" leads of 3 s before the last lap {led.Length}, kept {(led.Length == 0 ? 0 : Percent(led, race => race.PlayerPlace == 0)):F0}%");
    }

    private static void TellDriving(string of, IReadOnlyList<RaceRecord> racers) => Console.WriteLine(
        $"{of,-13}{racers.Average(racer => racer.Seconds),9:F1}{racers.Average(racer => racer.Boosts),8:F1}{racers.Average(racer => racer.Pads),6:F1}{racers.Average(racer => racer.Hits),6:F1}"
        + $"{racers.Sum(racer => racer.PlacesLost) / Math.Max(1.0, racers.Sum(racer => racer.Hits)),14:F1}{racers.Average(racer => racer.Crashes),9:F1}{100 * racers.Average(racer => racer.Scraping),9:F1}%{racers.Average(racer => racer.Slipstream),11:F1}{racers.Average(racer => racer.Rings),7:F0}{racers.Average(racer => racer.EventScore),7:F1}");

    private static void TellPlayersDrivers(IReadOnlyList<RaceResult> races)
    {
        Console.WriteLine("\nas the player's  races  wins  place   gap/s");
        foreach (IGrouping<Tarvo.Enums.Characters, RaceResult> driver in races.Where(race => race.Player is not null).GroupBy(race => race.Player!.Driver).OrderBy(driver => driver.Average(race => race.Gap)))
        {
            Console.WriteLine($"{driver.Key,-17}{driver.Count(),5}{Percent([.. driver], race => race.PlayerPlace == 0),5:F0}%{1 + driver.Average(race => race.PlayerPlace),7:F1}{driver.Average(race => race.Gap),8:F1}");
        }
    }

    private static void TellComputers(IReadOnlyList<RaceResult> races)
    {
        Console.WriteLine("\namong computers  races  wins  behind/s");
        foreach (IGrouping<Tarvo.Enums.Characters, (RaceRecord Racer, double Behind)> driver in races
            .SelectMany(race => race.Computers.Select(racer => (racer, racer.Seconds - race.Computers.Min(other => other.Seconds))))
            .GroupBy(racer => racer.racer.Driver).OrderBy(driver => driver.Average(racer => racer.Item2)))
        {
            Console.WriteLine($"{driver.Key,-17}{driver.Count(),5}{Percent([.. driver], racer => racer.Behind == 0),5:F0}%{driver.Average(racer => racer.Behind),8:F1}");
        }
    }

    /// <summary>How far the others' times follow the player's, courses apart: 1 when they always do, 0 when never.</summary>
    private static double Correlation(IReadOnlyList<RaceResult> races)
    {
        (double Own, double Others)[] times = [.. races.GroupBy(race => race.CourseName).SelectMany(course =>
        {
            double own = course.Average(race => race.Player!.Seconds), others = course.Average(Field);
            return course.Select(race => (race.Player!.Seconds - own, Field(race) - others));
        })];
        return times.Sum(time => time.Own * time.Others) / Math.Max(1e-9, Math.Sqrt(times.Sum(time => time.Own * time.Own) * times.Sum(time => time.Others * time.Others)));

        static double Field(RaceResult race) => race.Computers.Average(racer => racer.Seconds);
    }

    private static double Percent<T>(IReadOnlyList<T> all, Func<T, bool> condition) => 100.0 * all.Count(condition) / all.Count;
}
