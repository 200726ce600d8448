using System.Globalization;

namespace Quillon.Tests;

public sealed class LogHandlerTests : IDisposable
{
    private readonly GameHost m_host = new();
    private readonly Heard m_heard = new();
    private readonly string m_writable = Paths.Writable;
    private readonly string m_folder = Directory.CreateTempSubdirectory().FullName;

    public LogHandlerTests()
    {
        ProcessManager.ForceReset();
        ComponentTypes.Register(typeof(QXLogHandler).Assembly);
        Paths.Writable = m_folder;
    }

    public void Dispose()
    {
        m_host.Dispose();
        Paths.Writable = m_writable;
        Directory.Delete(m_folder, recursive: true);
        m_heard.Dispose();
    }

    [Fact]
    public void The_log_is_kept_and_written_for_those_who_report_faults()
    {
        QXLogHandler handler = Keep("""m_logTypeSupported="Warning Error Exception" m_stackTraceExtractionPerLogType="Exception" """);
        Log.Message("hello");
        Log.Warning("careful");
        Log.Warning("a noisy one");
        Log.Error("boom");
        Log.Exception(new InvalidOperationException("bang"));
        handler.EnableExclusionList("noise", false);
        Log.Warning("noisy again");
        m_host.RunFrame(0.1);
        Assert.Equal(["careful", "boom", "InvalidOperationException: bang", "noisy again"], handler.LogMessages.Select(message => message.Message));
        Assert.StartsWith("Warning: careful\nError: boom\nException: InvalidOperationException: bang\nStack trace:\n", handler.LogGetInTextFormat(), StringComparison.Ordinal);
        Assert.Contains("**Error**: boom\n*****\n**<span style=\"color:darkcyan; font-weight:bold\">Exception</span>**: ", handler.LogGetInMarkdownFormat(), StringComparison.Ordinal);
    }

    [Fact]
    public void A_log_that_has_grown_large_goes_to_a_file()
    {
        QXLogHandler handler = Keep("""m_logTypeSupported="Warning" m_logExportFormat="Txt Json" m_maxLogSizeInMB="1" """);
        Log.Warning(new string('x', 999_999));
        m_host.RunFrame(0.1);
        Assert.Single(handler.LogMessages);
        Log.Warning("x");
        m_host.RunFrame(0.1);
        Assert.Empty(handler.LogMessages);
        Assert.Equal([".json", ".txt"], Directory.GetFiles(Path.Combine(m_folder, "Logs")).Select(file => Path.GetExtension(file)).Order(StringComparer.Ordinal));
    }

    [Theory]
    [InlineData("en-US")]
    [InlineData("ar-SA")]
    [InlineData("fi-FI")]
    [InlineData("ko-KR")]
    public void Only_the_newest_log_files_are_kept_in_each_language_and_foreign_ones_left_alone(string language)
    {
        DirectoryInfo logs = Directory.CreateDirectory(Path.Combine(m_folder, "Logs"));
        string[] old = [.. Enumerable.Range(10, 12).Select(day => $"2025-01-{day}_10-00-00.txt"), "notes.txt"];
        foreach ((int day, string name) in old.Index())
        {
            string file = Path.Combine(logs.FullName, name);
            File.WriteAllText(file, "");
            File.SetLastWriteTimeUtc(file, new DateTime(2025, 1, 10 + day, 0, 0, 0, DateTimeKind.Utc));
        }
        QXLogHandler handler = Keep("""m_logTypeSupported="Warning" """);
        Log.Warning("careful");
        m_host.RunFrame(0.1);
        CultureInfo before = CultureInfo.CurrentCulture;
        try
        {
            CultureInfo.CurrentCulture = new CultureInfo(language);
            handler.LogExport();
        }
        finally
        {
            CultureInfo.CurrentCulture = before;
        }
        string[] kept = [.. logs.GetFiles().Select(file => file.Name)];
        Assert.Equal(old[3..], old.Where(kept.Contains));
        Assert.Equal(old.Length - 3 + 1, kept.Length);
        handler.LogDelete();
        Assert.Equal(["notes.txt"], logs.GetFiles().Select(file => file.Name));
    }

    private QXLogHandler Keep(string setting)
    {
        string file = Path.Combine(m_folder, "settings.xml");
        File.WriteAllText(file, $"""
            <QXLogHandlerSettingDataAsset>
              <m_platformSettings><QXLogHandlerSetting m_platform="elsewhere"/><QXLogHandlerSetting m_platform="Desktop" {setting}/></m_platformSettings>
              <m_logExclusionList><ExclusionList name="noise" exclusions="noisy"/></m_logExclusionList>
            </QXLogHandlerSettingDataAsset>
            """);
        return Authored.Add<QXLogHandler>("log", ("m_settingsAsset", AssetFolder.Read(file)));
    }
}
