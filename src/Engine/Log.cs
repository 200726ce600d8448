namespace Engine;

/// <summary>How serious a line of the log is.</summary>
public enum LogType { Log, Warning, Error, Assert, Exception }

/// <summary>Where the engine says what happens. The game may listen to every line.</summary>
public static class Log
{
    /// <summary>Hears every line: its kind, its text, and the object it is about.</summary>
    public static event Action<LogType, string, object?>? Written;

    /// <summary>Whether lines also go to the console: warnings and worse to its error stream.</summary>
    public static bool ToConsole { get; set; } = true;

    public static void Message(string text, object? about = null) => Write(LogType.Log, text, about);

    public static void Warning(string text, object? about = null) => Write(LogType.Warning, text, about);

    public static void Error(string text, object? about = null) => Write(LogType.Error, text, about);

    /// <summary>Logs a failure together with the object and the call in which it happened.</summary>
    public static void Exception(Exception failure, object? about = null, string? place = null)
    {
        string where = about is null ? place ?? "" : $"{about}{(place is null ? "" : "." + place)}";
        Write(LogType.Exception, where.Length == 0 ? failure.ToString() : $"{where}: {failure}", about);
    }

    public static void Write(LogType type, string text, object? about)
    {
        if (ToConsole)
        {
            (type == LogType.Log ? Console.Out : Console.Error).WriteLine(text);
        }
        try
        {
            Written?.Invoke(type, text, about);
        }
        catch (Exception failure)
        {
            Console.Error.WriteLine($"A listener of the log failed: {failure}");
        }
    }
}
