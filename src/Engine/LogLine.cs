namespace Engine;

/// <summary>A line of the log, and what it is about.</summary>
public readonly record struct LogLine(EngineLogType Type, string Text, object? About, Exception? Failure)
{
    /// <summary>The way to the failure; for other lines, to where this is asked.</summary>
    public string StackTrace => Failure?.ToString() ?? Environment.StackTrace;
}
