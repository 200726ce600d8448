using System.Globalization;

namespace Quillon;

/// <summary>What a game leaves behind that does not end well. While it runs each line reaches the file at once, so that even a killed game has told its last steps.</summary>
internal sealed class CrashReportFile
{
    /// <summary>The one fact that tells of the player.</summary>
    public const string Account = "Account";

    private const string RunningName = "running.log";
    private const int MostReports = 10, MostLines = 100;

    /// <summary>Lines after which the file is written anew with the latest ones alone.</summary>
    private const int MostWritten = 1000;

    private static readonly string s_home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);

    private readonly string m_folder, m_player;
    private readonly Queue<string> m_lines = [];
    private readonly SortedDictionary<string, string> m_facts = new(StringComparer.Ordinal);
    private StreamWriter m_writer;
    private bool m_hasFault;
    private int m_written;

    private CrashReportFile(string folder) => (m_folder, m_player, m_writer) = (folder, Path.GetDirectoryName(folder) ?? "", Begin(folder));

    /// <summary>Begins the file of this game. One that is still there becomes a report: the game before did not end well. Null where nothing can be written.</summary>
    public static CrashReportFile? TryOpen(string folder)
    {
        try
        {
            Directory.CreateDirectory(folder);
            Keep(folder);
            return new CrashReportFile(folder);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    /// <summary>Adds a step or a fault.</summary>
    /// <param name="text">What happened. The player's folder and the home folder, which often have the player's name, are left out.</param>
    /// <param name="isFault">Somebody should look at it, also if the game goes on.</param>
    public void Add(string text, bool isFault = false)
    {
        m_hasFault |= isFault;
        string line = $"{DateTime.UtcNow.ToString("HH:mm:ss", CultureInfo.InvariantCulture)} {Hide(s_home, "~", Hide(m_player, "PLAYER", text))}";
        m_lines.Enqueue(line);
        if (m_lines.Count > MostLines)
        {
            m_lines.Dequeue();
        }
        Write(line);
    }

    /// <summary>Keeps a fact in place of the one that was known by this name.</summary>
    public void Keep(string name, string value)
    {
        m_facts[name] = value;
        Write($"{name} = {value}");
    }

    /// <summary>Deletes the reports of earlier games, and begins this one's anew with what it knows of the device.</summary>
    public void DeleteAll()
    {
        m_lines.Clear();
        m_facts.Remove(Account);
        m_hasFault = false;
        try
        {
            WriteAnew();
            Array.ForEach(Directory.GetFiles(m_folder, "*.txt"), File.Delete);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            QXOutput.LogWarning($"Reports could not be deleted: {failure.Message}");
        }
    }

    /// <summary>Ends the file. It stays only if there was a fault.</summary>
    /// <param name="staysAnyway">Its steps are worth reading without one.</param>
    public void Close(bool staysAnyway)
    {
        try
        {
            m_writer.Dispose();
            if (m_hasFault || staysAnyway)
            {
                Keep(m_folder);
            }
            else
            {
                File.Delete(Path.Combine(m_folder, RunningName));
            }
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            // then it becomes a report at the next start
        }
    }

    private static string Hide(string folder, string word, string text) => folder.Length > 1 ? text.Replace(folder, word, StringComparison.Ordinal) : text;

    private static StreamWriter Begin(string folder) =>
        new(new FileStream(Path.Combine(folder, RunningName), FileMode.Create, FileAccess.Write, FileShare.Read | FileShare.Delete)) { AutoFlush = true };

    /// <summary>Turns the file of a game that is over into a report, of which the latest stay.</summary>
    private static void Keep(string folder)
    {
        string running = Path.Combine(folder, RunningName);
        if (!File.Exists(running))
        {
            return;
        }
        File.Move(running, Path.Combine(folder, File.GetLastWriteTimeUtc(running).ToString("yyyy-MM-dd HH.mm.ss", CultureInfo.InvariantCulture) + ".txt"), overwrite: true);
        foreach (string old in Directory.GetFiles(folder, "*.txt").OrderDescending(StringComparer.Ordinal).Skip(MostReports))
        {
            File.Delete(old);
        }
    }

    private void Write(string line)
    {
        try
        {
            if (++m_written > MostWritten)
            {
                WriteAnew();
            }
            else
            {
                m_writer.WriteLine(line);
            }
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException or ObjectDisposedException)
        {
            // a full disk costs the report, not the game
        }
    }

    private void WriteAnew()
    {
        m_writer.Dispose();
        m_writer = Begin(m_folder);
        m_writer.Write(string.Concat(m_facts.Select(fact => $"{fact.Key} = {fact.Value}\n").Concat(m_lines.Select(kept => kept + "\n"))));
        m_written = m_lines.Count;
    }
}
