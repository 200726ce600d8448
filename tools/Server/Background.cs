using System.Runtime.InteropServices;

namespace Server;

/// <summary>Makes a program that a game has started one of its own.</summary>
internal static partial class Background
{
    /// <summary>Neither the end of the game nor that of its terminal ends this program from now on, and what it says goes to a log.</summary>
    public static void Enter(string folder)
    {
        if (!OperatingSystem.IsWindows())
        {
            _ = StartSession();                                             // who leads a group already stays in it
        }
        string log = Path.Combine(folder, "server.log");
        if (File.Exists(log))
        {
            File.Move(log, log + ".previous", overwrite: true);
        }
        var writer = new StreamWriter(new FileStream(log, FileMode.Create, FileAccess.Write, FileShare.ReadWrite)) { AutoFlush = true };
        Console.SetOut(writer);
        Console.SetError(writer);
        AppDomain.CurrentDomain.UnhandledException += (_, failure) => Console.Error.WriteLine(failure.ExceptionObject);
    }

    [LibraryImport("libc", EntryPoint = "setsid", SetLastError = true)]
    private static partial int StartSession();
}
