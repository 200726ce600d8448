using System.Collections.Concurrent;

namespace Quillon;

/// <summary>A kept line of the log.</summary>
public readonly record struct QXLogMessage(LogType Type, string Message, string? StackTrace);

/// <summary>Kinds of lines.</summary>
[Flags]
public enum SupportedLogTypes { None = 0, Log = 2, Warning = 4, Error = 8, Assert = 16, Exception = 32, All = 62 }

/// <summary>When the kept lines go to a file.</summary>
[Flags]
public enum ExportStages { None = 0, OnAppQuit = 2, OnAppPause = 4 }

/// <summary>Lines that hold one of these texts are not kept.</summary>
public sealed class ExclusionList
{
    public string Name = "";
    public string[] Exclusions = [];
    public bool Enabled = true;

    public bool IsExcluded(string message) => Enabled && Array.Exists(Exclusions, text => message.Contains(text, StringComparison.Ordinal));
}

/// <summary>Keeps what the game logs, from every thread, shows it to viewers, and writes it to files that players can send.</summary>
public sealed partial class QXLogHandler : Component, ISystem
{
    private const int BytesPerMB = 1000000;
    private const int AverageLogMessagesPerMB = 1000;
    private const int DefaultLogSizeInMB = 10;

    private readonly ConcurrentQueue<QXLogMessage> m_logQueue = new();
    private readonly List<QXLogMessage> m_logMessages = [];
    private readonly List<ExclusionList> m_exclusionLists = [];
    private readonly SupportedLogTypes m_logTypeSupported = SupportedLogTypes.All & ~SupportedLogTypes.Log;
    private readonly SupportedLogTypes m_stackTraceExtractionPerLogType = SupportedLogTypes.Error;
    private readonly int m_maxLogSizeInMB = DefaultLogSizeInMB;
    private readonly ExportStages m_logExportStage = ExportStages.OnAppQuit;
    private long m_currentLogByteSize;

    /// <summary>Comes on the main thread with every line that is kept.</summary>
    public event Action<QXLogMessage>? OnLogMessageReceived;

    /// <summary>The kept lines, the oldest first.</summary>
    public IReadOnlyList<QXLogMessage> LogMessages => m_logMessages;

    /// <summary>For how many lines a viewer should have room.</summary>
    public int GetEstimatedLogMessagesCount() => (m_maxLogSizeInMB > 0 ? m_maxLogSizeInMB : DefaultLogSizeInMB) * AverageLogMessagesPerMB;

    public void EnableExclusionList(string name, bool enabled)
    {
        if (m_exclusionLists.Find(list => list.Name == name) is { } found)
        {
            found.Enabled = enabled;
        }
    }

    /// <summary>Forgets all lines.</summary>
    public void LogFlush()
    {
        m_logMessages.Clear();
        m_currentLogByteSize = 0;
    }

    protected override void Awake() => ProcessManager.RegisterSystem(this);

    protected override void OnEnable() => Log.Written += Capture;

    protected override void OnDisable() => Log.Written -= Capture;

    protected override void OnDestroy() => ProcessManager.UnregisterSystem(this);

    protected override void Update()
    {
        Drain();
        if (m_maxLogSizeInMB > 0 && m_currentLogByteSize >= (long)m_maxLogSizeInMB * BytesPerMB)
        {
            ExportAndFlush();
        }
    }

    protected override void OnApplicationPause(bool paused)
    {
        if (m_logExportStage.HasFlag(ExportStages.OnAppPause))
        {
            ExportAndFlush();
        }
    }

    protected override void OnApplicationQuit()
    {
        if (m_logExportStage.HasFlag(ExportStages.OnAppQuit))
        {
            ExportAndFlush();
        }
    }

    private static SupportedLogTypes BitOf(LogType type) => type switch
    {
        LogType.Log => SupportedLogTypes.Log,
        LogType.Warning => SupportedLogTypes.Warning,
        LogType.Error => SupportedLogTypes.Error,
        LogType.Assert => SupportedLogTypes.Assert,
        _ => SupportedLogTypes.Exception,
    };

    private void ExportAndFlush()
    {
        Drain();
        LogExport();
        LogFlush();
    }

    private void Drain()
    {
        while (m_logQueue.TryDequeue(out QXLogMessage message))
        {
            m_currentLogByteSize += message.Message.Length + (message.StackTrace?.Length ?? 0);
            m_logMessages.Add(message);
            OnLogMessageReceived?.Invoke(message);
        }
    }

    /// <summary>Hears the log on whatever thread writes to it.</summary>
    private void Capture(LogLine line)
    {
        SupportedLogTypes bit = BitOf(line.Type);
        if (m_logTypeSupported.HasFlag(bit) && !m_exclusionLists.Exists(list => list.IsExcluded(line.Text)))
        {
            m_logQueue.Enqueue(new QXLogMessage(line.Type, line.Text, m_stackTraceExtractionPerLogType.HasFlag(bit) ? line.StackTrace : null));
        }
    }
}
