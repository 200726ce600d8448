using System.Diagnostics;

namespace Quillon;

/// <summary>Messages by category, for development builds. What was switched stays so on this device.</summary>
public static class ConditionalOutput
{
    private static readonly Dictionary<Type, bool> s_conditionalLoggerLookup = [];
    private static readonly Queue<LogData> s_logQueue = [];
    private static ConditionalOutputSettings? s_conditionalOutputSettings;
    private static bool s_initialised;

    public static event Action? OnConditionalLoggerToggled;

    /// <summary>All categories, and whether they are on.</summary>
    public static IReadOnlyDictionary<Type, bool> ConditionalLoggerLookup => s_conditionalLoggerLookup;

    /// <summary>Loads the switches and logs what was held back. Comes once, when content can be read and before the first scene loads.</summary>
    public static void Initialise()
    {
        if (!s_initialised)
        {
            InitialiseSettings();
            InitialiseLoggerLookup();
            s_initialised = true;
            DumpLogQueue();
        }
    }

    [Conditional(QXDebug.DebugConditional)]
    public static void ConditionalLog<T>(T conditionalLogger, object? message, object? context = null, string colour = "") where T : IConditionalLogger =>
        ConditionalLog(conditionalLogger, true, message, context, colour);

    [Conditional(QXDebug.DebugConditional)]
    public static void ConditionalLog<T>(T conditionalLogger, bool condition, object? message, object? context = null, string colour = "") where T : IConditionalLogger =>
        ConditionalLogInternal(new LogData(conditionalLogger.GetType(), condition, message, context, colour));

    /// <summary>Switches a category, or turns its switch over.</summary>
    [Conditional(QXDebug.DebugConditional)]
    public static void ToggleLog<T>(bool? enabled = null) where T : IConditionalLogger => ToggleLog(typeof(T), enabled);

    [Conditional(QXDebug.DebugConditional)]
    public static void ToggleLog(Type type, bool? enabled = null)
    {
        bool state = enabled ?? !IsEnabled(type);
        s_conditionalLoggerLookup[type] = state;
        Preferences.SetInt(type.FullName!, state ? 1 : 0);
        Preferences.Save();
        OnConditionalLoggerToggled?.Invoke();
    }

    /// <summary>Whether a category is on that nobody has switched on this device.</summary>
    public static bool GetDefaultLogState(Type type) => Settings().GetDefaultLogState(type);

    /// <summary>Changes that for this run; before the switches are loaded it does nothing.</summary>
    public static void SetDefaultLogState(Type type, bool enabled)
    {
        if (s_initialised)
        {
            Settings().SetDefaultLogState(type, enabled);
        }
    }

    private static void ConditionalLogInternal(in LogData log)
    {
        if (!s_initialised && Settings().PreInitialiseLogBehaviour == ConditionalOutputSettings.UnhandledLogBehaviour.Queue)
        {
            s_logQueue.Enqueue(log);
        }
        else if (log.Condition && (!s_initialised || IsEnabled(log.Type)))
        {
            string text = $"{log.Type.Name} - {log.Message}";
            if (log.Colour.Length == 0)
            {
                QXOutput.Log(text, log.Context);
            }
            else
            {
                QXOutput.Log(text, log.Context, log.Colour);
            }
        }
    }

    /// <summary>A category that was not there when the switches were loaded has its default.</summary>
    private static bool IsEnabled(Type type) => s_conditionalLoggerLookup.TryGetValue(type, out bool state) ? state : GetDefaultLogState(type);

    private static ConditionalOutputSettings Settings() => s_conditionalOutputSettings ??= CreatePreInitialiseSettings();

    private static ConditionalOutputSettings CreatePreInitialiseSettings()
    {
        Type type = ComponentTypes.FindClasses(typeof(ConditionalOutputPreInitialiseSettings)).LastOrDefault(typeof(ConditionalOutputPreInitialiseSettings));
        return ((ConditionalOutputPreInitialiseSettings)Activator.CreateInstance(type)!).CreateConditionalOutputSettings();
    }

    [Conditional(QXDebug.DebugConditional)]
    private static void InitialiseSettings() =>
        s_conditionalOutputSettings = Resources.Find<ConditionalOutputConfiguration>(ConditionalOutputConfiguration.FileName)?.ConditionalOutputSettings ?? Settings();

    [Conditional(QXDebug.DebugConditional)]
    private static void InitialiseLoggerLookup()
    {
        foreach (Type type in ComponentTypes.FindClasses(typeof(IConditionalLogger)))
        {
            s_conditionalLoggerLookup[type] = Preferences.GetInt(type.FullName!, GetDefaultLogState(type) ? 1 : 0) == 1;
        }
    }

    [Conditional(QXDebug.DebugConditional)]
    private static void DumpLogQueue()
    {
        while (s_logQueue.TryDequeue(out LogData log))
        {
            ConditionalLogInternal(log with { Message = $"(Delayed log) {log.Message}" });
        }
    }

    /// <summary>A message that waits for the switches.</summary>
    private readonly record struct LogData(Type Type, bool Condition, object? Message, object? Context, string Colour);
}
