namespace Corvane.Race.Track.Courses;

/// <summary>The course cannot be built as it is written.</summary>
public sealed class CourseException(string message) : Exception(message);
