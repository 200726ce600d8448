namespace Quillon;

/// <summary>A kept line of the log.</summary>
public readonly record struct QXLogMessage(LogType Type, string Message, string? StackTrace)
{
    [System.Text.Json.Serialization.JsonIgnore]
    public bool HasStackTrace => !string.IsNullOrEmpty(StackTrace);
}
