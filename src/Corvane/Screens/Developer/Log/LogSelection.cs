namespace Corvane.Screens.Developer;

/// <summary>Which lines of the log developers want to see, and how. It stays as they have chosen while the console is closed.</summary>
public static class LogSelection
{
    private const int UsualLetterSize = 22;

    /// <summary>Texts that nobody wants to read again. They stay in the list, and open no console.</summary>
    private static readonly HashSet<string> s_ignored = [];

    /// <summary>Until when the lines of a kind were cleared away.</summary>
    private static readonly Dictionary<LogType, DateTime> s_cleared = [];

    private static readonly Queue<QXLogMessage> s_important = new();
    private static SupportedLogTypes s_taken = SupportedLogTypes.All;

    /// <summary>How many rows a page has; 0 for as many as the console's asset says.</summary>
    public static int RowsPerPage { get; set; }

    public static int LetterSize { get; set; } = UsualLetterSize;

    /// <summary>How many important lines wait to be looked at.</summary>
    public static int ImportantCount => s_important.Count;

    public static SupportedLogTypes BitOf(LogType type) => Enum.Parse<SupportedLogTypes>(type.ToString());

    public static bool Contains(QXLogMessage line) => IsTaken(line.Type) && line.Time > s_cleared.GetValueOrDefault(line.Type);

    public static void Ignore(string text) => s_ignored.Add(text);

    public static bool IsIgnored(string text) => s_ignored.Contains(text);

    /// <summary>Whether lines of a kind are taken from the log at all.</summary>
    public static bool IsTaken(LogType type) => s_taken.HasFlag(BitOf(type));

    /// <summary>Takes lines of a kind from now on, or no longer. What came before is gone.</summary>
    public static void Toggle(LogType type)
    {
        s_taken ^= BitOf(type);
        Clear(type);
    }

    /// <summary>Clears away what there is of a kind.</summary>
    public static void Clear(LogType type) => s_cleared[type] = DateTime.Now;

    /// <summary>Has a line wait until somebody looks at it.</summary>
    public static void Keep(QXLogMessage important) => s_important.Enqueue(important);

    /// <summary>The next important line that nobody ignores by now; null for none.</summary>
    public static QXLogMessage? TakeImportant()
    {
        while (s_important.TryDequeue(out QXLogMessage line))
        {
            if (!IsIgnored(line.Message))
            {
                return line;
            }
        }
        return null;
    }
}
