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
        var mistakes = new string[files.Length][];
        Parallel.For(0, files.Length, i => mistakes[i] = [.. Check(files[i], source)]);
        if (mistakes.All(found => found.Length == 0))
        {
            File.WriteAllText(stamp, "");
        }
        return mistakes.SelectMany(found => found);
    }

    private static IEnumerable<string> Check(string file, string source)
    {
        try
        {
            var course = new Course(file);
            return FindUnknown(course, source).Concat(new CourseChecks(course).Run()).Select(mistake => $"{file}: {mistake}").ToList();
        }
        catch (CourseException failure)
        {
            return [$"{file}{(failure.Line > 0 ? $"({failure.Line})" : "")}: {failure.Message}"];
        }
    }

    /// <summary>Names of other files that a course leads to.</summary>
    private static IEnumerable<string> FindUnknown(Course course, string source)
    {
        HashSet<string> models = Models.NamesIn(source);
        IEnumerable<string> missing = course.Scenery().Select(thing => thing.Model).Distinct().Where(name => !models.Contains(name)).Select(name => $"there is no model '{name}'")
            .Concat(course.Rows.Where(row => row.Kind == "Obstacles").Select(row => row.Model!).Distinct().Where(name => !File.Exists(Path.Combine(source, "templates", name + ".xml"))).Select(name => $"there is no template '{name}'"));
        return SourceNode.Parse(Path.Combine(source, "zones.json")).Members?.ContainsKey(course.Zone) == true ? missing : missing.Append($"there is no zone '{course.Zone}'");
    }
}
