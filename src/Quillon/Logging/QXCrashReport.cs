namespace Quillon;

/// <summary>
/// Keeps the latest steps, facts and errors of the game in a file. A game that ended well takes it away again; after an exception, a crash or a kill, or with a
/// server out of reach, it stays for whoever looks into it. It names neither the player nor anything by which a server knows one.
/// </summary>
public sealed class QXCrashReport : ComponentSingleton<QXCrashReport>
{
    /// <summary>What is reported before there is a file.</summary>
    private const int MostEarly = 100;

    /// <summary>Frames of those who write the log say nothing about the fault.</summary>
    private static readonly string[] s_ignoredFrames = ["Quillon.QXCrashReport", "Quillon.QXOutput", "Quillon.QXEngineCore", "Quillon.QXAssert", "Engine.Log", "System.Environment.get_StackTrace"];

    private readonly Lock m_lock = new();
    private readonly List<Action<CrashReportFile>> m_early = [];
    private readonly HashSet<string> m_unreached = [];
    private CrashReportFile? m_file;

    /// <summary>Writes to a folder from now on, also what was reported already.</summary>
    public void Open(string folder)
    {
        lock (m_lock)
        {
            m_file = CrashReportFile.TryOpen(folder);
            m_early.ForEach(Report);
            m_early.Clear();
        }
    }

    /// <summary>Deletes all reports, and what this game has reported so far.</summary>
    public void DeleteAll()
    {
        lock (m_lock)
        {
            m_early.Clear();
            m_unreached.Clear();
            m_file?.DeleteAll();
        }
    }

    /// <summary>The account that is logged in, by its number.</summary>
    public void SetUserID(string id) => KeepFact(CrashReportFile.Account, id);

    /// <summary>Tells how the latest attempt to reach a kind of server went. While one has failed the report stays, since its steps say why.</summary>
    public void SetReached(string server, bool isReached)
    {
        if (isReached)
        {
            m_unreached.Remove(server);
        }
        else
        {
            m_unreached.Add(server);
        }
    }

    protected override void Awake()
    {
        base.Awake();
        AppDomain.CurrentDomain.UnhandledException += OnUnhandled;
        if (QXEngineCore.Instance is { } core)
        {
            core.AddLogErrorHandler(OnError);
            core.AddLogExceptionHandler(OnException);
            core.AddBreadcrumbHandler(OnStep);
            core.AddCustomKeyStringHandler(KeepFact);
            core.AddCustomKeyIntHandler(KeepFact);
            core.AddCustomKeyFloatHandler(KeepFact);
            core.AddCustomKeyBoolHandler(KeepFact);
        }
    }

    protected override void OnDestroy()
    {
        AppDomain.CurrentDomain.UnhandledException -= OnUnhandled;
        if (QXEngineCore.Instance is { } core)
        {
            core.RemoveLogErrorHandler(OnError);
            core.RemoveLogExceptionHandler(OnException);
            core.RemoveBreadcrumbHandler(OnStep);
            core.RemoveCustomKeyStringHandler(KeepFact);
            core.RemoveCustomKeyIntHandler(KeepFact);
            core.RemoveCustomKeyFloatHandler(KeepFact);
            core.RemoveCustomKeyBoolHandler(KeepFact);
        }
        lock (m_lock)
        {
            m_file?.Close(staysAnyway: m_unreached.Count > 0);
            m_file = null;
        }
        base.OnDestroy();
    }

    protected override void OnApplicationFocus(bool focused) => KeepFact("AppState", focused ? "Focused" : "LostFocus");

    protected override void OnApplicationPause(bool paused) => KeepFact("AppState", paused ? "Paused" : "Active");

    protected override void OnApplicationQuit() => KeepFact("AppState", "Quitting");

    /// <summary>The trace from the frame on that reported the fault.</summary>
    internal static string TrimStackTrace(string? stackTrace)
    {
        string[] frames = (stackTrace ?? "").Split('\n', StringSplitOptions.RemoveEmptyEntries);
        return string.Join('\n', frames.SkipWhile(frame => Array.Exists(s_ignoredFrames, ignored => frame.Trim().Replace("at ", "", StringComparison.Ordinal).StartsWith(ignored, StringComparison.OrdinalIgnoreCase))));
    }

    private void OnUnhandled(object sender, UnhandledExceptionEventArgs end) => Report(file => file.Add($"The game ended: {end.ExceptionObject}", isFault: true));

    private void OnError(string message, string stackTrace) => Report(file => file.Add($"Error: {message}\n{TrimStackTrace(stackTrace)}"));

    private void OnException(string message, string stackTrace) => Report(file => file.Add($"Exception: {message}\n{TrimStackTrace(stackTrace)}", isFault: true));

    private void OnStep(string step) => Report(file => file.Add(step));

    private void KeepFact(string name, string value) => Report(file => file.Keep(name, value));

    private void KeepFact(string name, int value) => KeepFact(name, FormattableString.Invariant($"{value}"));

    private void KeepFact(string name, float value) => KeepFact(name, FormattableString.Invariant($"{value}"));

    private void KeepFact(string name, bool value) => KeepFact(name, value ? "yes" : "no");

    /// <summary>Errors come on the thread on which they happened.</summary>
    private void Report(Action<CrashReportFile> report)
    {
        lock (m_lock)
        {
            if (m_file is not null)
            {
                report(m_file);
            }
            else if (m_early.Count < MostEarly)
            {
                m_early.Add(report);
            }
        }
    }
}
