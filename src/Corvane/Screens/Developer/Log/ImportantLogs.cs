namespace Corvane.Screens.Developer;

/// <summary>Opens the log when something is written to it that its asset calls important.</summary>
public sealed class ImportantLogs : Component
{
    private readonly QXLogConsoleDataAsset m_logConsoleAsset = null!;
    private QXLogHandler m_handler = null!;

    protected override void OnEnable()
    {
        m_handler = ProcessManager.GetSystem<QXLogHandler>()!;
        m_handler.OnLogMessageReceived += Hear;
    }

    protected override void OnDisable() => m_handler.OnLogMessageReceived -= Hear;

    private void Hear(QXLogMessage line)
    {
        if (!m_logConsoleAsset.ImportantLogTypesToDisplay.HasFlag(LogSelection.BitOf(line.Type)) || !LogSelection.Contains(line) || LogSelection.IsIgnored(line.Message))
        {
            return;
        }
        if (m_logConsoleAsset.ShowDetailedViewOnImportantLogType)
        {
            LogSelection.Keep(line);
        }
        QXLogConsole.ConsoleShow();
    }
}
