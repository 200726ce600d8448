using Corvane.Race.Track.Courses;

namespace ContentBuilder.Kinds;

/// <summary>Checks that every course can be built. The game builds them from their files when they are loaded.</summary>
internal sealed class Courses : IContentKind
{
    public IEnumerable<string> Build(string source, string output)
    {
        foreach (string file in Directory.GetFiles(Path.Combine(source, "tracks"), "*.xml"))
        {
            string? mistake = null;
            try
            {
                CoursePieces.Build(new Course(file));
            }
            catch (CourseException failure)
            {
                mistake = $"{file}: {failure.Message}";
            }
            if (mistake is not null)
            {
                yield return mistake;
            }
        }
    }
}
