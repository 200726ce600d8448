namespace Engine;

/// <summary>Where the engine says what happens. The game may listen to every line.</summary>
public static class Log
{
    /// <summary>Hears every line, on the thread that wrote it.</summary>
    public static event Action<LogLine>? Written;

    /// <summary>Without it nothing is logged.</summary>
    public static bool Enabled { get; set; } = true;

    /// <summary>The least serious kind of line that is logged.</summary>
    public static EngineLogType Filter { get; set; } = EngineLogType.Log;

    /// <summary>Whether lines also go to the console: warnings and worse to its error stream.</summary>
    public static bool ToConsole { get; set; } = true;

    public static void Message(string text, object? about = null) => Write(new LogLine(EngineLogType.Log, text, about, null));

    public static void Warning(string text, object? about = null) => Write(new LogLine(EngineLogType.Warning, text, about, null));

    public static void Error(string text, object? about = null) => Write(new LogLine(EngineLogType.Error, text, about, null));

    /// <summary>Logs a failure together with the object and the call in which it happened.</summary>
    public static void Exception(Exception failure, object? about = null, string? place = null)
    {
        string where = about is null ? place ?? "" : $"{about}{(place is null ? "" : "." + place)}";
        string text = $"{failure.GetType().Name}: {failure.Message}";
        Write(new LogLine(EngineLogType.Exception, where.Length == 0 ? text : $"{where}: {text}", about, failure));
    }

    private static void Write(in LogLine line)
    {
        if (!Enabled || (line.Type > Filter && line.Type != EngineLogType.Exception))
        {
            return;
        }
        if (ToConsole)
        {
            (line.Type == EngineLogType.Log ? Console.Out : Console.Error).WriteLine(line.Failure is null ? line.Text : $"{line.Text}\n{line.Failure}");
        }
        try
        {
            Written?.Invoke(line);
        }
        catch (Exception failure)
        {
            Console.Error.WriteLine($"A listener of the log failed: {failure}");
        }
    }
}
