using System.Diagnostics;

namespace Quillon;

/// <summary>What keeps saves safe from damage, full disks and other running games.</summary>
public partial class QXSaveMethodEncrypted
{
    private const string UnreadableName = "Unreadable";
    private const string ReplacedName = "Replaced";
    private const string TurnFile = "saving";
    private const int KeptReplacedFiles = 10;

    private static readonly TimeSpan s_longestTurn = TimeSpan.FromSeconds(1), s_pauseBetweenAttempts = TimeSpan.FromMilliseconds(10);

    public void KeepAside(QXPropertyStore.FileType fileType, string saveIdentifier)
    {
        string path = GetFilePath(fileType, saveIdentifier), aside = AsideOf(path, UnreadableName);
        if (!File.Exists(path))
        {
            return;
        }
        try
        {
            File.Move(path, aside);
            QXOutput.LogError($"The save '{path}' cannot be read; it is kept as '{aside}'");
        }
        catch (Exception failure) when (IsFileTrouble(failure))
        {
            QXOutput.LogError($"The save '{path}' can neither be read nor moved: {failure.Message}");
        }
    }

    private static string AsideOf(string path, string name) => Path.Combine(Path.GetDirectoryName(path)!, FormattableString.Invariant($"{name} {DateTime.UtcNow:yyyyMMdd HHmmss.fffffff} {Path.GetFileName(path)}"));

    /// <summary>The names of this store's files that were put aside under the names of <see cref="AsideOf"/>.</summary>
    private string[] FilesKeptAside() => !Directory.Exists(Paths.Writable) ? [] : [.. Directory.EnumerateFiles(Paths.Writable)
        .Select(path => Path.GetFileName(path)).Where(name => name.Split(' ', 4) is [UnreadableName or ReplacedName, _, _, var original] && original.StartsWith(outputFileName, StringComparison.Ordinal))];

    /// <summary>
    /// From looking for others' versions until its own is in place, a game must be the only one that saves. One that hangs is waited for briefly. The lock is a file beside the saves:
    /// a mutex that programs share lies in the system's folder for temporary files, and ends the game where that is full.
    /// </summary>
    /// <returns>Others can save once it is closed. Null if this game saves without it.</returns>
    private static FileStream? TakeTurn(string path)
    {
        string turn = Path.Combine(Path.GetDirectoryName(path)!, TurnFile);
        for (long began = Stopwatch.GetTimestamp(); ; Thread.Sleep(s_pauseBetweenAttempts))
        {
            try
            {
                return new FileStream(turn, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            }
            catch (IOException) when (File.Exists(turn) && Stopwatch.GetElapsedTime(began) < s_longestTurn)
            {
                // another game saves
            }
            catch (Exception failure) when (IsFileTrouble(failure))
            {
                return null;
            }
        }
    }

    /// <summary>Copies what another running game has written since this one last looked; of such copies the newest stay.</summary>
    private void KeepVersionOfOthers(string path)
    {
        if (!File.Exists(path) || !m_knownVersions.TryGetValue(path, out DateTime known) || known == File.GetLastWriteTimeUtc(path))
        {
            return;
        }
        string aside = AsideOf(path, ReplacedName);
        File.Copy(path, aside);
        QXOutput.LogError($"Another running game has written '{path}'; its version is kept as '{aside}'");
        foreach (string old in Directory.GetFiles(Path.GetDirectoryName(path)!, ReplacedName + " *").OrderDescending(StringComparer.Ordinal).Skip(KeptReplacedFiles))
        {
            File.Delete(old);
        }
    }
}
