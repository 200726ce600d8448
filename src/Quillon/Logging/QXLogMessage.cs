namespace Quillon;

/// <summary>A kept line of the log.</summary>
public readonly record struct QXLogMessage(EngineLogType Type, string Message, string? StackTrace)
{
    /// <summary>When it was written, by the clock of this machine.</summary>
    [System.Text.Json.Serialization.JsonIgnore]
    public DateTime Time { get; init; }

    [System.Text.Json.Serialization.JsonIgnore]
    public bool HasStackTrace => !string.IsNullOrEmpty(StackTrace);
}
