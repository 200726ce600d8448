namespace Corvane.Screens.Developer;

/// <summary>Which lines of the log developers want to see, and how. It stays as they have chosen while the console is closed.</summary>
public static class LogSelection
{
    /// <summary>How many lines a row has for a text that goes on in the next one.</summary>
    public const int WrappedLines = 4;

    private const int UsualLetterSize = 22;

    /// <summary>Texts that nobody wants to read again. They stay in the list, and open no console.</summary>
    private static readonly HashSet<string> s_ignored = [];

    /// <summary>Until when the lines of a kind were cleared away.</summary>
    private static readonly Dictionary<EngineLogType, DateTime> s_cleared = [];

    private static readonly Queue<QXLogMessage> s_important = new();

    /// <summary>The kinds of lines that are taken from the log at all.</summary>
    public static SupportedLogTypes Taken { get; private set; } = SupportedLogTypes.All;

    /// <summary>Whether a long text goes on in the next line of its row.</summary>
    public static bool WrapsWords { get; set; }

    /// <summary>How many rows a page has; 0 for as many as the console's asset says.</summary>
    public static int RowsPerPage { get; set; }

    public static int LetterSize { get; set; } = UsualLetterSize;

    /// <summary>How many important lines wait to be looked at.</summary>
    public static int ImportantCount => s_important.Count;

    public static SupportedLogTypes BitOf(EngineLogType type) => Enum.Parse<SupportedLogTypes>(type.ToString());

    public static bool Contains(QXLogMessage line) => Taken.HasFlag(BitOf(line.Type)) && line.Time > s_cleared.GetValueOrDefault(line.Type);

    public static void Ignore(string text) => s_ignored.Add(text);

    public static bool IsIgnored(string text) => s_ignored.Contains(text);

    /// <summary>Takes lines of these kinds from now on, and no others. Of kinds that come or go, what there was before is gone.</summary>
    public static void Take(SupportedLogTypes types)
    {
        foreach (EngineLogType changed in Enum.GetValues<EngineLogType>().Where(type => (types ^ Taken).HasFlag(BitOf(type))))
        {
            Clear(changed);
        }
        Taken = types;
    }

    /// <summary>Clears away what there is of a kind.</summary>
    public static void Clear(EngineLogType type) => s_cleared[type] = DateTime.Now;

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
