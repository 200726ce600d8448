namespace Quillon;

/// <summary>Kinds of lines.</summary>
[Flags]
public enum SupportedLogTypes { None = 0, Log = 2, Warning = 4, Error = 8, Assert = 16, Exception = 32, All = 62 }

[Flags]
public enum ExportFormats { None = 0, Txt = 2, Json = 4, Markdown = 8, All = 14 }

/// <summary>When the kept lines go to a file.</summary>
[Flags]
public enum ExportStages { None = 0, OnAppQuit = 2, OnAppPause = 4 }

/// <summary>What one platform keeps of the log, and where it goes. Unless told otherwise nothing is kept.</summary>
public sealed class QXLogHandlerSetting
{
    private readonly string? m_platform = null;
    private readonly string m_exportPath = "Logs";
    private readonly ExportFormats m_logExportFormat = ExportFormats.Txt;
    private readonly SupportedLogTypes m_logTypeSupported = SupportedLogTypes.None;
    private readonly SupportedLogTypes m_stackTraceExtractionPerLogType = SupportedLogTypes.None;
    private readonly int m_maxLogSizeInMB = 0;
    private readonly ExportStages m_logExportStage = ExportStages.OnAppQuit;

    public string? Platform => m_platform;

    /// <summary>A folder among the player's files.</summary>
    public string ExportPath => m_exportPath;

    public ExportFormats LogExportFormat => m_logExportFormat;

    /// <summary>Which lines are kept.</summary>
    public SupportedLogTypes LogTypeSupport => m_logTypeSupported;

    /// <summary>Which of them together with the way to where they were written.</summary>
    public SupportedLogTypes StackTraceExtractionPerLogType => m_stackTraceExtractionPerLogType;

    /// <summary>From how many million letters on the lines go to a file; 0 for never.</summary>
    public int MaxLogSizeInMB => m_maxLogSizeInMB;

    public ExportStages LogExportStage => m_logExportStage;
}

/// <summary>Lines that hold one of these texts are not kept.</summary>
public sealed class ExclusionList
{
    private bool m_enabled = true;

    public string Name { get; private set; } = "";

    public string[] Exclusions { get; private set; } = [];

    public bool Enabled
    {
        set => m_enabled = value;
    }

    public bool IsExcluded(string message) => m_enabled && Array.Exists(Exclusions, text => message.Contains(text, StringComparison.Ordinal));
}

/// <summary>What is kept of the log on each platform.</summary>
public sealed class QXLogHandlerSettingDataAsset : DataAsset
{
    private readonly QXLogHandlerSetting[] m_platformSettings = [];
    private readonly ExclusionList[] m_logExclusionList = [];

    public IReadOnlyList<ExclusionList> LogExclusionList => m_logExclusionList;

    /// <summary>The first setting for this platform.</summary>
    public QXLogHandlerSetting? GetPlatformSetting() =>
        Array.Find(m_platformSettings, setting => string.Equals(setting.Platform, PlatformUtils.GetActivePlatformIdentifier(), StringComparison.OrdinalIgnoreCase));
}
