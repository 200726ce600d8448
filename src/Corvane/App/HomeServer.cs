using System.Diagnostics;
using System.Net.Http.Json;
using System.Runtime.InteropServices;
using System.Text.Json;
using System.Text.Json.Nodes;
using Corvane.Platform;

namespace Corvane.App;

/// <summary>The server of this machine, which keeps what its players win. Whichever game needs it first starts it, and it ends by itself when nobody plays any more.</summary>
/// <param name="folder">Where it keeps everything.</param>
/// <param name="fault">What it is to do wrong, to see how the game bears it; null for nothing.</param>
public sealed class HomeServer(string folder, string? fault)
{
    private static readonly TimeSpan s_longestSearch = TimeSpan.FromSeconds(30), s_usualAnswer = TimeSpan.FromSeconds(2), s_pause = TimeSpan.FromMilliseconds(30);

    private static readonly HttpClient s_client = new();

    /// <summary>Somebody who does not answer may have the port of an old address. A busy machine takes longer, and gets more time with each attempt.</summary>
    private TimeSpan m_longestAnswer;

    /// <summary>The address of the gatekeeper once the server answers; null if there is none to be had.</summary>
    public async Task<Uri?> Find()
    {
        Process? started = null;
        m_longestAnswer = s_usualAnswer;
        for (long began = Stopwatch.GetTimestamp(); Stopwatch.GetElapsedTime(began) < s_longestSearch; await Task.Delay(s_pause).ConfigureAwait(false))
        {
            if (IsServed())
            {
                if (await Ask().ConfigureAwait(false) is { } gatekeeper)
                {
                    HomeServices.Locate(gatekeeper);
                    return gatekeeper;
                }
            }
            else if (started is null or { HasExited: true, ExitCode: 0 })   // the one before may just have ended
            {
                started = Start();
            }
            else if (started.HasExited)
            {
                break;
            }
        }
        return null;
    }

    /// <summary>Whoever serves the folder holds its lock. Without one the address that lies there is old.</summary>
    private bool IsServed()
    {
        try
        {
            using FileStream free = new(Path.Combine(folder, "serving"), FileMode.Open, FileAccess.Read, FileShare.Read);
            return false;
        }
        catch (Exception nothing) when (nothing is FileNotFoundException or DirectoryNotFoundException)
        {
            return false;
        }
        catch (IOException)
        {
            return true;
        }
    }

    /// <summary>Asks at the address that the server has left. The answer repeats the word beside it, unless somebody else has the port by now.</summary>
    private async Task<Uri?> Ask()
    {
        using var patience = new CancellationTokenSource(m_longestAnswer);
        try
        {
            if (await File.ReadAllLinesAsync(Path.Combine(folder, "address")).ConfigureAwait(false) is not [var url, var word])
            {
                return null;
            }
            var gatekeeper = new Uri(url + "/gatekeeper");
            using HttpResponseMessage answer = await s_client.PostAsJsonAsync(gatekeeper, new { }, patience.Token).ConfigureAwait(false);
            return (await answer.Content.ReadFromJsonAsync<JsonObject>(patience.Token).ConfigureAwait(false))?["home"]?.ToString() == word ? gatekeeper : null;
        }
        catch (Exception nobody) when (nobody is IOException or UnauthorizedAccessException or HttpRequestException or OperationCanceledException or UriFormatException or JsonException)
        {
            m_longestAnswer *= nobody is OperationCanceledException ? 2 : 1;
            return null;
        }
    }

    /// <summary>Starts the program. What it says before it has a log of its own goes to that of the game.</summary>
    private Process? Start()
    {
        string[] places = [Path.Combine(AppContext.BaseDirectory, "server"), Path.Combine(AppContext.BaseDirectory, "..", "..", "Server", Path.GetFileName(Path.TrimEndingDirectorySeparator(AppContext.BaseDirectory)))];
        if (places.Select(place => Path.Combine(place, "Server.dll")).FirstOrDefault(File.Exists) is not { } program)
        {
            throw new FileNotFoundException("The server's program is not there: build tools/Server first");
        }
        Process server = Process.Start(Prepare(program, [$"home={folder}", .. fault is null ? Array.Empty<string>() : [$"fault={fault}"]]))!;
        server.StandardInput.Close();
        server.OutputDataReceived += Pass;
        server.ErrorDataReceived += Pass;
        server.BeginOutputReadLine();
        server.BeginErrorReadLine();
        return server;

        static void Pass(object sender, DataReceivedEventArgs line)
        {
            if (!string.IsNullOrEmpty(line.Data))
            {
                Log.Error($"The server says: {line.Data}");
            }
        }
    }

    /// <summary>How to start a program that lies with the game: as this one runs, by an installed runtime, or by itself where .NET is packed in. It has a console of its own, which nobody sees.</summary>
    /// <param name="program">Its assembly.</param>
    internal static ProcessStartInfo Prepare(string program, params string[] arguments)
    {
        string runtime = RuntimeEnvironment.GetRuntimeDirectory();
        bool isPackedIn = Path.GetFullPath(AppContext.BaseDirectory) == Path.GetFullPath(runtime);
        return new ProcessStartInfo(isPackedIn ? Path.ChangeExtension(program, OperatingSystem.IsWindows() ? ".exe" : null) : FindInstalled(runtime), isPackedIn ? arguments : [program, .. arguments])
        {
            CreateNoWindow = true,
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        };
    }

    /// <summary>The program that runs this one, or lies above the runtime if this one was started by its own name.</summary>
    private static string FindInstalled(string runtime) => Environment.ProcessPath is { } running && Path.GetFileNameWithoutExtension(running) == "dotnet" ? running
        : Path.GetFullPath(Path.Combine(runtime, "..", "..", "..", OperatingSystem.IsWindows() ? "dotnet.exe" : "dotnet"));
}
