using System.Globalization;
using System.Text;
using System.Text.Json;
using System.Text.RegularExpressions;

namespace Quillon;

/// <summary>Writing the kept lines to files.</summary>
public partial class QXLogHandler
{
    /// <summary>Older files make room for new ones: a fault that is logged in each frame would fill the disk.</summary>
    private const int KeptExports = 10;

    private static readonly JsonSerializerOptions s_indented = new() { WriteIndented = true };

    /// <summary>A date and a time, in whatever language: other files in the folder are not the log's.</summary>
    private static readonly Regex s_exportName = new(@"\d\D*_\D*\d+\D\d+\D\d+\D*\.(txt|json|md)$", RegexOptions.CultureInvariant);

    /// <summary>Writes one file for each format, named after the time. A failure leaves the game alone.</summary>
    public void LogExport()
    {
        if (m_currentSetting.LogExportFormat == ExportFormats.None || m_logMessages.Count == 0)
        {
            return;
        }
        try
        {
            string folder = Path.Combine(Paths.Writable, m_currentSetting.ExportPath);
            Directory.CreateDirectory(folder);
            string name = Path.Combine(folder, NameOf(DateTime.Now));
            Write(ExportFormats.Txt, name + ".txt", LogGetInTextFormat);
            Write(ExportFormats.Json, name + ".json", LogGetInJsonFormat);
            Write(ExportFormats.Markdown, name + ".md", LogGetInMarkdownFormat);
            DeleteOldest(folder, KeptExports);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Console.Error.WriteLine($"The log could not be written: {failure.Message}");
        }
    }

    /// <summary>Forgets all lines, also those in files.</summary>
    public void LogDelete()
    {
        LogFlush();
        try
        {
            string folder = Path.Combine(Paths.Writable, m_currentSetting.ExportPath);
            if (Directory.Exists(folder))
            {
                DeleteOldest(folder, kept: 0);
            }
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Console.Error.WriteLine($"The log could not be deleted: {failure.Message}");
        }
    }

    public string LogGetInTextFormat() => Format(message =>
        $"{message.Type}: {message.Message}\n" + (message.HasStackTrace ? $"Stack trace:\n{message.StackTrace}\n" : ""));

    /// <summary>One object after another, without an array around them.</summary>
    public string LogGetInJsonFormat() => Format(message => JsonSerializer.Serialize(message with { StackTrace = message.StackTrace ?? "" }, s_indented) + "\n");

    public string LogGetInMarkdownFormat() => Format(message => message.HasStackTrace
        ? $"**<span style=\"{StyleOf(message.Type)}\">{message.Type}</span>**: {message.Message}\n\n**Stack trace**:\n+ {ToItems(message.StackTrace!)}\n*****\n"
        : $"**{message.Type}**: {message.Message}\n*****\n");

    /// <summary>An item for each line; the end of the last line begins no further one.</summary>
    private static string ToItems(string stackTrace)
    {
        string items = stackTrace.Replace("\n", "\n+ ");
        return items.EndsWith("\n+ ", StringComparison.Ordinal) ? items.Remove(items.Length - 3, 2) : items;
    }

    /// <summary>Leaves files alone that bear other names than an export's.</summary>
    private static void DeleteOldest(string folder, int kept)
    {
        IEnumerable<IGrouping<string, string>> exports = Directory.GetFiles(folder).Where(static file => s_exportName.IsMatch(Path.GetFileName(file))).GroupBy(Path.GetFileNameWithoutExtension)!;
        foreach (string file in exports.OrderByDescending(static export => export.Max(File.GetLastWriteTimeUtc)).Skip(kept).SelectMany(static export => export))
        {
            File.Delete(file);
        }
    }

    /// <summary>Date and time as the player's language writes them, such as "12-18-2024_2-05-33PM".</summary>
    private static string NameOf(DateTime time)
    {
        string clock = string.Concat(time.ToString("T", CultureInfo.CurrentCulture).Where(static letter => !char.IsWhiteSpace(letter)));
        return $"{time.ToString("d", CultureInfo.CurrentCulture).Replace('/', '-')}_{clock.Replace(':', '-')}";
    }

    private static string StyleOf(EngineLogType type) => type switch
    {
        EngineLogType.Log => "",
        EngineLogType.Warning => "color:orange; ",
        EngineLogType.Exception => "color:darkcyan; ",
        _ => "color:red; ",
    } + "font-weight:bold";

    private string Format(Func<QXLogMessage, string> format)
    {
        var text = new StringBuilder();
        m_logMessages.ForEach(message => text.Append(format(message)));
        return text.ToString();
    }

    private void Write(ExportFormats format, string path, Func<string> text)
    {
        if (m_currentSetting.LogExportFormat.HasFlag(format))
        {
            File.WriteAllText(path, text());
        }
    }
}
