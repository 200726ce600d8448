using System.Globalization;

/// <summary>Tells in megabytes what is resident now, as the system counts it.</summary>
internal static class MemoryTable
{
    public static void TellHead() => Console.WriteLine("MB                    all    own   files   shared   of it objects   frames a second");

    /// <param name="moment">What is shown now.</param>
    /// <param name="frameRate">How smoothly it went.</param>
    public static void Tell(string moment, double frameRate)
    {
        var resident = File.ReadLines("/proc/self/status").Select(line => line.Split(':')).Where(parts => parts[0].Contains("Rss", StringComparison.OrdinalIgnoreCase))
            .ToDictionary(parts => parts[0], parts => int.Parse(parts[1].Replace("kB", "", StringComparison.Ordinal), CultureInfo.InvariantCulture) >> 10);
        Console.WriteLine($"{moment,-18}{resident["VmRSS"],7}{resident["RssAnon"],7}{resident["RssFile"],8}{resident["RssShmem"],9}{GC.GetGCMemoryInfo().TotalCommittedBytes >> 20,16}{frameRate,18:F0}");
    }
}
