using System.Collections.Concurrent;

namespace Quillon;

/// <summary>Keeps what the game logs, from every thread, shows it to viewers, and writes it to files that players can send.</summary>
public sealed partial class QXLogHandler : Component, ISystem
{
    private const int BytesPerMB = 1000000;
    private const int AverageLogMessagesPerMB = 1000;
    private const int DefaultLogSizeInMB = 10;

    private readonly QXLogHandlerSettingDataAsset? m_settingsAsset = null;
    private readonly ConcurrentQueue<QXLogMessage> m_logQueue = new();
    private readonly List<QXLogMessage> m_logMessages = [];
    private QXLogHandlerSetting m_currentSetting = new();
    private IReadOnlyList<ExclusionList> m_exclusionLists = [];
    private long m_currentLogByteSize;

    /// <summary>Comes on the main thread with every line that is kept.</summary>
    public event Action<QXLogMessage>? OnLogMessageReceived;

    /// <summary>The kept lines, the oldest first.</summary>
    public IReadOnlyList<QXLogMessage> LogMessages => m_logMessages;

    /// <summary>Lines of every kind are kept from now on, whatever the settings say: developers want plain messages, too.</summary>
    public bool KeepsAllTypes { get; set; }

    private bool IsAutoExportEnabled => m_currentSetting.MaxLogSizeInMB > 0;

    /// <summary>For how many lines a viewer should have room.</summary>
    public int GetEstimatedLogMessagesCount() => (IsAutoExportEnabled ? m_currentSetting.MaxLogSizeInMB : DefaultLogSizeInMB) * AverageLogMessagesPerMB;

    public void EnableExclusionList(string name, bool enabled)
    {
        if (m_exclusionLists.FirstOrDefault(list => list.Name == name) is { } found)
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

    protected override void Awake()
    {
        ProcessManager.RegisterSystem(this);
        if (m_settingsAsset != null)
        {
            m_currentSetting = m_settingsAsset.GetPlatformSetting() ?? m_currentSetting;
            m_exclusionLists = m_settingsAsset.LogExclusionList;
        }
        m_logMessages.EnsureCapacity(GetEstimatedLogMessagesCount());
    }

    protected override void OnEnable() => Log.Written += LogMessageReceiveThreaded;

    protected override void OnDisable() => Log.Written -= LogMessageReceiveThreaded;

    protected override void OnDestroy() => ProcessManager.UnregisterSystem(this);

    protected override void Update()
    {
        Drain();
        if (IsAutoExportEnabled && m_currentLogByteSize >= (long)m_currentSetting.MaxLogSizeInMB * BytesPerMB)
        {
            ExportAndFlush();
        }
    }

    protected override void OnApplicationPause(bool paused)
    {
        if (m_currentSetting.LogExportStage.HasFlag(ExportStages.OnAppPause))
        {
            ExportAndFlush();
        }
    }

    protected override void OnApplicationQuit()
    {
        if (m_currentSetting.LogExportStage.HasFlag(ExportStages.OnAppQuit))
        {
            ExportAndFlush();
        }
    }

    private static SupportedLogTypes BitOf(EngineLogType type) => type switch
    {
        EngineLogType.Log => SupportedLogTypes.Log,
        EngineLogType.Warning => SupportedLogTypes.Warning,
        EngineLogType.Error => SupportedLogTypes.Error,
        EngineLogType.Assert => SupportedLogTypes.Assert,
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
    private void LogMessageReceiveThreaded(LogLine line)
    {
        SupportedLogTypes bit = BitOf(line.Type);
        if ((KeepsAllTypes || m_currentSetting.LogTypeSupport.HasFlag(bit)) && !m_exclusionLists.Any(list => list.IsExcluded(line.Text)))
        {
            m_logQueue.Enqueue(new QXLogMessage(line.Type, line.Text, m_currentSetting.StackTraceExtractionPerLogType.HasFlag(bit) ? line.StackTrace : null) { Time = DateTime.Now });
        }
    }
}
