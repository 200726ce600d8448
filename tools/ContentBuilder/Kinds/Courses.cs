using ContentBuilder.Tracks;
using Corvane.Race.Track.Courses;

namespace ContentBuilder.Kinds;

/// <summary>Checks that every course can be built and is good to race on. The game builds them from their files when they are loaded.</summary>
internal sealed class Courses : IContentKind
{
    public IEnumerable<string> Build(string source, string output)
    {
        string[] files = Directory.GetFiles(Path.Combine(source, "tracks"), "*.xml");
        string stamp = Path.Combine(output, "tracks", ".stamp");
        if (File.Exists(stamp) && File.GetLastWriteTimeUtc(stamp) >= files.Max(File.GetLastWriteTimeUtc))
        {
            return [];
        }
        var mistakes = new string[files.Length][];
        Parallel.For(0, files.Length, i => mistakes[i] = [.. Check(files[i]).Select(mistake => $"{files[i]}: {mistake}")]);
        if (mistakes.All(found => found.Length == 0))
        {
            File.WriteAllText(stamp, "");
        }
        return mistakes.SelectMany(found => found);
    }

    private static IEnumerable<string> Check(string file)
    {
        try
        {
            return new CourseChecks(new Course(file)).Run();
        }
        catch (CourseException failure)
        {
            return [failure.Message];
        }
    }
}
