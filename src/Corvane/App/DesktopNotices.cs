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
/// machine, so that it is told even if a game ends in no good way. A game takes its file away when it is back, and the program then what it has shown.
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

    /// <summary>Only the program that has shown a notice can remove it. With nothing more to tell it stays so long for that.</summary>
    private static readonly TimeSpan s_longestStay = TimeSpan.FromDays(1);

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
    /// <param name="show">Tells one, and gives its number; 0 for none.</param>
    /// <param name="remove">Takes one back by its number, when all whom it was for are back.</param>
    /// <param name="pause">Between two looks at the files; null for as long as usual.</param>
    public static void Wait(string folder, Func<string, uint> show, Action<uint> remove, TimeSpan? pause = null)
    {
        using FileStream? turn = TakeTurn(folder);
        if (turn is null)
        {
            return;
        }
        using PosixSignalRegistration interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, Stay), closed = PosixSignalRegistration.Create(PosixSignal.SIGHUP, Stay);
        List<ShownNotice> shown = [];
        for (DateTime told = Directory.GetFiles(folder, "*" + FileEnd).Select(File.GetLastWriteTimeUtc).DefaultIfEmpty().Max(), now; ; told = now)
        {
            List<PlayersNotices> plans = Read(folder);
            now = DateTime.UtcNow;
            foreach (ShownNotice stale in shown.FindAll(notice => !plans.Exists(plan => notice.Absences.Contains(plan.Absence))))
            {
                remove(stale.Number);
                shown.Remove(stale);
            }
            shown.AddRange(Tell(plans, told, now, show));
            if (!plans.Any(plan => plan.Notices.Any(notice => notice.Time > now)) && !shown.Exists(notice => now - notice.Time < s_longestStay))
            {
                return;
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
        SafeFile.Replace(m_file, JsonSerializer.SerializeToUtf8Bytes(new PlayersNotices(name, notices, Guid.NewGuid())));
    }

    /// <summary>The player is back.</summary>
    public void Forget()
    {
        if (Directory.Exists(folder))
        {
            File.Delete(m_file);
        }
    }

    /// <summary>Tells what has become due between two moments, each text once for all whom it is for.</summary>
    private static IEnumerable<ShownNotice> Tell(List<PlayersNotices> plans, DateTime told, DateTime now, Func<string, uint> show)
    {
        foreach (IGrouping<string, PlayersNotices> due in
            from plan in plans
            from notice in plan.Notices
            where notice.Time > told && notice.Time <= now
            group plan by notice.Text)
        {
            string names = string.Join(", ", due.Select(plan => plan.Player).Where(name => name.Length > 0).Distinct().Order());
            if (show(plans.Count > 1 && names.Length > 0 ? $"{names}: {due.Key}" : due.Key) is not 0 and uint number)
            {
                yield return new ShownNotice(number, now, [.. due.Select(plan => plan.Absence)]);
            }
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

    /// <summary>What one player is to be told. Who was back only for a moment has begun another absence.</summary>
    private sealed record PlayersNotices(string Player, IReadOnlyList<PlannedNotice> Notices, Guid Absence);

    /// <summary>What lies on the desktop, since when, and for whom.</summary>
    private sealed record ShownNotice(uint Number, DateTime Time, Guid[] Absences);
}
