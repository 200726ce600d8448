namespace Quillon.Tests;

public sealed class LogHandlerTests : IDisposable
{
    private readonly GameHost m_host = new();
    private readonly Heard m_heard = new();

    public LogHandlerTests() => ProcessManager.ForceReset();

    public void Dispose()
    {
        m_host.Dispose();
        m_heard.Dispose();
    }

    [Fact]
    public void The_log_is_kept_and_written_for_those_who_report_faults()
    {
        QXLogHandler handler = new SceneObject("log").AddComponent<QXLogHandler>();
        Log.Message("hello");
        Log.Warning("careful");
        Log.Error("boom");
        m_host.RunFrame(0.1);
        Assert.Equal(["careful", "boom"], handler.LogMessages.Select(message => message.Message));
        Assert.StartsWith("Warning: careful\nError: boom\nStack trace:\n", handler.LogGetInTextFormat(), StringComparison.Ordinal);
        Assert.Contains("**Warning**: careful\n*****\n", handler.LogGetInMarkdownFormat(), StringComparison.Ordinal);
    }

    [Fact]
    public void Only_the_newest_log_files_are_kept_and_foreign_ones_left_alone()
    {
        string before = Paths.Writable;
        Paths.Writable = Directory.CreateTempSubdirectory().FullName;
        try
        {
            DirectoryInfo logs = Directory.CreateDirectory(Path.Combine(Paths.Writable, "Logs"));
            string[] old = [.. Enumerable.Range(10, 12).Select(day => $"2025-01-{day}_10-00-00.txt"), "notes.txt"];
            Array.ForEach(old, name => File.WriteAllText(Path.Combine(logs.FullName, name), ""));
            QXLogHandler handler = new SceneObject("log").AddComponent<QXLogHandler>();
            Log.Warning("careful");
            m_host.RunFrame(0.1);
            handler.LogExport();

            string[] kept = [.. logs.GetFiles().Select(file => file.Name).Order(StringComparer.Ordinal)];
            Assert.Equal(old[3..], kept.Where(old.Contains));
            Assert.Equal(old.Length - 3 + 1, kept.Length);
        }
        finally
        {
            Directory.Delete(Paths.Writable, recursive: true);
            Paths.Writable = before;
        }
    }
}
