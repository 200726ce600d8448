namespace Corvane.Race.Track;

/// <summary>The course cannot be built as it is written.</summary>
/// <param name="line">Where in its file, or 0 when no single line is to blame.</param>
public sealed class CourseException(string message, int line = 0) : Exception(message)
{
    public int Line { get; } = line;
}
