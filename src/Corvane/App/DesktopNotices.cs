using System.ComponentModel;
using System.Diagnostics;
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using Corvane.Platform;

namespace Corvane.App;

/// <summary>
/// What the desktop tells players while their games are minimised or closed. A file for each of them holds it, and one program of its own waits for all players of the
/// machine, so that it is told even if a game ends in no good way. A game takes its file away when it is back.
/// </summary>
/// <param name="folder">Where the files of all players lie.</param>
/// <param name="player">By which this one's file is known from the others.</param>
public sealed class DesktopNotices(string folder, string player) : INotificationsNativeBridge
{
    /// <summary>The word before the folder for which the program is to wait.</summary>
    public const string Argument = "notices=";

    private const string FileEnd = ".json";
    private const int Attempts = 4;

    /// <summary>Between two looks at the files. Whoever waits already has noticed by then whether there is anything left to wait for.</summary>
    private static readonly TimeSpan s_pause = TimeSpan.FromSeconds(3);

    private readonly string m_file = Path.Combine(folder, Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(player))) + FileEnd);

    public bool IsPermissionGranted => Notices.RequestPermission();

    public void Plan(IReadOnlyList<PlannedNotice> notices)
    {
        try
        {
            if (notices.Count == 0 || !IsPermissionGranted)
            {
                Forget();
                return;
            }
            Keep(QXDeviceAccount.AccountNickname, notices);
            StartWaiting();
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException or Win32Exception)
        {
            QXOutput.LogWarning($"The desktop will tell the player nothing: {failure.Message}");
        }
    }

    /// <summary>Tells what is due until nothing is left or all games are back. Of several programs that wait, one stays.</summary>
    /// <param name="folder">Where the files of all players lie.</param>
    /// <param name="show">Tells one.</param>
    /// <param name="pause">Between two looks at the files; null for as long as usual.</param>
    public static void Wait(string folder, Func<string, bool> show, TimeSpan? pause = null)
    {
        using FileStream? turn = TakeTurn(folder);
        if (turn is null)
        {
            return;
        }
        using PosixSignalRegistration interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, Stay), closed = PosixSignalRegistration.Create(PosixSignal.SIGHUP, Stay);
        DateTime told = Directory.GetFiles(folder, "*" + FileEnd).Select(File.GetLastWriteTimeUtc).DefaultIfEmpty().Max(), now;
        for (; Read(folder) is var plans && plans.Any(plan => plan.Notices.Any(notice => notice.Time > told)); told = now)
        {
            now = DateTime.UtcNow;
            foreach (IGrouping<string, string> due in
                from plan in plans
                from notice in plan.Notices
                where notice.Time > told && notice.Time <= now
                group plan.Player by notice.Text)
            {
                string names = string.Join(", ", due.Where(name => name.Length > 0).Distinct().Order());
                show(plans.Count > 1 && names.Length > 0 ? $"{names}: {due.Key}" : due.Key);
            }
            Thread.Sleep(pause ?? s_pause);
        }

        // the terminal from which somebody has played may be closed
        static void Stay(PosixSignalContext signal) => signal.Cancel = true;
    }

    /// <summary>Writes down what is to be told to a player of this name.</summary>
    public void Keep(string name, IReadOnlyList<PlannedNotice> notices)
    {
        Directory.CreateDirectory(folder);
        SafeFile.Replace(m_file, JsonSerializer.SerializeToUtf8Bytes(new PlayersNotices(name, notices)));
    }

    /// <summary>The player is back.</summary>
    public void Forget()
    {
        if (Directory.Exists(folder))
        {
            File.Delete(m_file);
        }
    }

    private static List<PlayersNotices> Read(string folder)
    {
        List<PlayersNotices> plans = [];
        foreach (string file in Directory.GetFiles(folder, "*" + FileEnd))
        {
            try
            {
                plans.Add(JsonSerializer.Deserialize<PlayersNotices>(File.ReadAllBytes(file))!);
            }
            catch (Exception failure) when (failure is IOException or UnauthorizedAccessException or JsonException)
            {
                // the game is back and has taken it away
            }
        }
        return plans;
    }

    private static FileStream? TakeTurn(string folder)
    {
        for (int attempt = 1; attempt <= Attempts; attempt++)
        {
            try
            {
                return new FileStream(Path.Combine(folder, "waiting"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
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

    /// <summary>What one player is to be told.</summary>
    private sealed record PlayersNotices(string Player, IReadOnlyList<PlannedNotice> Notices);
}
