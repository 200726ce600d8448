using System.Globalization;
using System.Text.RegularExpressions;
using ContentBuilder.Records;
using ContentBuilder.Tracks;
using Corvane.Race.Track;

namespace ContentBuilder.Kinds;

/// <summary>Checks that every course can be built and is good to race on. The game builds them from their files when they are loaded.</summary>
internal sealed partial class Courses : IContentKind
{
    public IEnumerable<string> Build(string source, string output)
    {
        string[] files = Directory.GetFiles(Path.Combine(source, "tracks"), "*.xml");
        string roads = Path.Combine(output, "tracks", "roads.txt");
        HashSet<string?> scenes = [.. Definitions.Read(source).Tracks!.Select(track => track!.SceneName)];
        HashSet<string> zones = [.. SourceNode.Parse(Path.Combine(source, "zones.json")).Members?.Keys ?? Enumerable.Empty<string>()];
        var mistakes = new string[files.Length][];
        var measured = new string[files.Length];
        Parallel.For(0, files.Length, i => mistakes[i] = [.. Check(files[i], source, scenes, zones, out measured[i])]);
        if (mistakes.All(found => found.Length == 0))
        {
            File.WriteAllLines(roads, measured);
        }
        return mistakes.SelectMany(found => found);
    }

    /// <param name="file">Of the course.</param>
    /// <param name="source">The folder of all content.</param>
    /// <param name="scenes">Which have a track.</param>
    /// <param name="zones">All that there are.</param>
    /// <param name="road">The course's scene, the metres of its shortest lap and those from each piece to its end, by which a server sees how far somebody has come.</param>
    private static IEnumerable<string> Check(string file, string source, HashSet<string?> scenes, HashSet<string> zones, out string road)
    {
        road = "";
        try
        {
            var course = new Course(file);
            double shortest = course.Main.Length - course.Forks.Sum(fork => Math.Max(0, fork.End - fork.Start - fork.Line.Length));
            road = string.Create(CultureInfo.InvariantCulture, $"{course.Scene} {shortest:0} {string.Join(' ', CoursePieces.DistancesFromEnd(course).Select(metres => (int)metres))}");
            return FindUnknown(course, source, scenes, zones).Concat(new CourseChecks(course).Run()).Select(mistake => $"{file}({LineOf(mistake, file)}): {mistake}").ToList();
        }
        catch (CourseException failure)
        {
            return [$"{file}({(failure.Line > 0 ? failure.Line : LineOf(failure.Message, file))}): {failure.Message}"];
        }
    }

    /// <summary>Where the first name in a mistake, such as that of a point or a model, is written; the first line if it names nothing.</summary>
    private static int LineOf(string mistake, string file)
    {
        string[] lines = File.ReadAllLines(file);
        return Name().Matches(mistake).Select(name => Array.FindIndex(lines, line => Regex.IsMatch(line, $"\"{name.Value}\\b"))).FirstOrDefault(line => line >= 0) + 1;
    }

    [GeneratedRegex("[A-Za-z_]{2,}")]
    private static partial Regex Name();

    /// <summary>Names of other files that a course leads to.</summary>
    private static IEnumerable<string> FindUnknown(Course course, string source, HashSet<string?> scenes, HashSet<string> zones)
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
        if (!zones.Contains(course.Zone))
        {
            yield return $"there is no zone '{course.Zone}'";
        }
        if (!scenes.Contains(course.Scene))
        {
            yield return $"definitions/tracks.json has no track with the scene '{course.Scene}'";
        }
    }
}
