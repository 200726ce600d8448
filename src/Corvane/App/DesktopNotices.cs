using System.ComponentModel;
using System.Diagnostics;
using System.Runtime.InteropServices;
using System.Text.Json;
using Corvane.Platform;

namespace Corvane.App;

/// <summary>
/// What the desktop tells a player while the game is minimised or closed. A file in the player's folder holds it, and a program of its own waits beside it, so that it
/// is told even if the game ends in no good way. The game takes the file away when it is back.
/// </summary>
/// <param name="folder">The player's.</param>
public sealed class DesktopNotices(string folder) : INotificationsNativeBridge
{
    /// <summary>The word before the folder for which the program is to wait.</summary>
    public const string Argument = "notices=";

    private const int Attempts = 4;

    /// <summary>Between two looks at the file. One that waits already has noticed by then that it is no longer needed.</summary>
    private static readonly TimeSpan s_pause = TimeSpan.FromSeconds(3);

    private readonly string m_file = Path.Combine(folder, "notices.json");

    public bool IsPermissionGranted => Notices.RequestPermission();

    public void Plan(IReadOnlyList<PlannedNotice> notices)
    {
        try
        {
            if (notices.Count == 0 || !IsPermissionGranted)
            {
                File.Delete(m_file);
                return;
            }
            SafeFile.Replace(m_file, JsonSerializer.SerializeToUtf8Bytes(notices));
            StartWaiting();
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException or Win32Exception)
        {
            QXOutput.LogWarning($"The desktop will tell the player nothing: {failure.Message}");
        }
    }

    /// <summary>Tells what is due until nothing is left or the game is back. Of several programs that wait for one player, one stays.</summary>
    /// <param name="show">Tells one.</param>
    /// <param name="pause">Between two looks at the file; null for as long as usual.</param>
    public void Wait(Func<string, bool> show, TimeSpan? pause = null)
    {
        using FileStream? turn = TakeTurn();
        if (turn is null)
        {
            return;
        }
        using PosixSignalRegistration interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, Stay), closed = PosixSignalRegistration.Create(PosixSignal.SIGHUP, Stay);
        for (DateTime told = File.GetLastWriteTimeUtc(m_file), now; Read().Where(notice => notice.Time > told).ToArray() is { Length: > 0 } left; told = now)
        {
            now = DateTime.UtcNow;
            foreach (PlannedNotice due in left.Where(notice => notice.Time <= now))
            {
                show(due.Text);
            }
            Thread.Sleep(pause ?? s_pause);
        }

        // the terminal from which somebody has played may be closed
        static void Stay(PosixSignalContext signal) => signal.Cancel = true;
    }

    private IReadOnlyList<PlannedNotice> Read()
    {
        try
        {
            return JsonSerializer.Deserialize<PlannedNotice[]>(File.ReadAllBytes(m_file)) ?? [];
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException or JsonException)
        {
            return [];
        }
    }

    private FileStream? TakeTurn()
    {
        for (int attempt = 1; attempt <= Attempts; attempt++)
        {
            try
            {
                return new FileStream(Path.Combine(folder, "notices.lock"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            }
            catch (IOException)
            {
                Thread.Sleep(s_pause / 2);
            }
        }
        return null;
    }

    /// <summary>Nothing is read or written between the two programs, so that neither keeps the other's terminal.</summary>
    private void StartWaiting()
    {
        using Process waiting = Process.Start(HomeServer.Prepare(typeof(DesktopNotices).Assembly.Location, Argument + folder))!;
    }
}
