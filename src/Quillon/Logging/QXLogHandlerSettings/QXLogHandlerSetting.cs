namespace Quillon;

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
