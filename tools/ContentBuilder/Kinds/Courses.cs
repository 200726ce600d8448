using ContentBuilder.Records;
using ContentBuilder.Tracks;
using Corvane.Race.Track;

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
        HashSet<string?> scenes = [.. Definitions.Read(source).Tracks!.Select(track => track!.SceneName)];
        var mistakes = new string[files.Length][];
        Parallel.For(0, files.Length, i => mistakes[i] = [.. Check(files[i], source, scenes)]);
        if (mistakes.All(found => found.Length == 0))
        {
            File.WriteAllText(stamp, "");
        }
        return mistakes.SelectMany(found => found);
    }

    private static IEnumerable<string> Check(string file, string source, HashSet<string?> scenes)
    {
        try
        {
            var course = new Course(file);
            return FindUnknown(course, source, scenes).Concat(new CourseChecks(course).Run()).Select(mistake => $"{file}(1): {mistake}").ToList();
        }
        catch (CourseException failure)
        {
            return [$"{file}{(failure.Line > 0 ? $"({failure.Line})" : "")}: {failure.Message}"];
        }
    }

    /// <summary>Names of other files that a course leads to.</summary>
    private static IEnumerable<string> FindUnknown(Course course, string source, HashSet<string?> scenes)
    {
        HashSet<string> models = Models.NamesIn(source);
        foreach (string model in course.Scenery().Select(thing => thing.Model).Concat(course.Rides.Select(ride => ride.Model)).Distinct().Where(name => !models.Contains(name)))
        {
            yield return $"there is no model '{model}'";
        }
        foreach (string template in course.Rows.Select(row => row.Model).OfType<string>().Distinct().Where(name => !File.Exists(Path.Combine(source, "templates", name + ".xml"))))
        {
            yield return $"there is no template '{template}'";
        }
        if (SourceNode.Parse(Path.Combine(source, "zones.json")).Members?.ContainsKey(course.Zone) != true)
        {
            yield return $"there is no zone '{course.Zone}'";
        }
        if (!scenes.Contains(course.Scene))
        {
            yield return $"definitions/tracks.json has no track with the scene '{course.Scene}'";
        }
    }
}
