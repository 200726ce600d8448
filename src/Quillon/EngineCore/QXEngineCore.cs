using System.Globalization;

namespace Quillon;

/// <summary>What happens when a needed system is missing, and when memory runs low.</summary>
public sealed class QXEngineCoreConfigurationAsset : SystemConfigurationAsset
{
    private readonly bool m_logInPlaceOfException = false;
    private readonly string m_lowMemoryBreadcrumb = "Low Memory Warning";
    private readonly float m_lowMemoryIntervalSeconds = 5;

    /// <summary>Whether a missing system is reported and the game goes on, in place of an exception.</summary>
    public bool LogInPlaceOfException => m_logInPlaceOfException;

    /// <summary>The step that a warning of low memory leaves; none when empty.</summary>
    public string LowMemoryBreadcrumb => m_lowMemoryBreadcrumb;

    /// <summary>Warnings that follow each other faster leave no step.</summary>
    public float LowMemoryIntervalSeconds => m_lowMemoryIntervalSeconds;
}

/// <summary>Where errors, steps and facts of the running game come together for those who write crash reports; also says what device this is.</summary>
public sealed class QXEngineCore : ComponentSingleton<QXEngineCore>
{
    private bool m_breadcrumbHandlersEnabled = true;
    private bool m_customKeyHandlersEnabled = true;
    private QXEngineCoreConfigurationAsset m_configuration = null!;
    private double m_lastLogTime = double.MinValue;

    /// <summary>Comes with text and stack trace, on the thread on which the error was logged.</summary>
    public event Action<string, string>? LogErrorHandler;

    public event Action<string, string>? LogExceptionHandler;

    public event Action<string>? BreadcrumbHandler;

    public event Action<string>? DevBreadcrumbHandler;

    /// <summary>Comes with a name and what it stands for now: a text, a number or a truth.</summary>
    public event Action<string, object>? CustomKeyHandler;

    public static string GetDeviceOS() => Environment.OSVersion.VersionString;

    /// <summary>The language of the player's system, such as "en-US".</summary>
    public static string GetDeviceLanguageCode() => Application.SystemLanguage.Length == 0 ? "en-US" : Application.SystemLanguage;

    /// <summary>The country of the player's system in two letters.</summary>
    public static string GetDeviceISO2CountryCode()
    {
        string culture = CultureInfo.CreateSpecificCulture(GetDeviceLanguageCode()).Name;
        return culture.Contains('-', StringComparison.Ordinal) ? new RegionInfo(culture).TwoLetterISORegionName : "US";
    }

    public static string GetDeviceLocale() => $"{GetDeviceLanguageCode()}_{GetDeviceISO2CountryCode()}";

    public void LogError(string message, string stackTrace) => LogErrorHandler?.Invoke(message, stackTrace);

    public void LogException(string message, string stackTrace) => LogExceptionHandler?.Invoke(message, stackTrace);

    public void Breadcrumb(string message)
    {
        if (m_breadcrumbHandlersEnabled)
        {
            BreadcrumbHandler?.Invoke(message);
        }
    }

    public void DevBreadcrumb(string message)
    {
        if (m_breadcrumbHandlersEnabled)
        {
            DevBreadcrumbHandler?.Invoke(message);
        }
    }

    /// <summary>Keeps a fact for later crash reports.</summary>
    public void CustomKey(string key, object value)
    {
        if (m_customKeyHandlersEnabled)
        {
            CustomKeyHandler?.Invoke(key, value);
        }
    }

    public void ToggleBreadcrumbHandlers(bool enabled) => m_breadcrumbHandlersEnabled = enabled;

    public void ToggleCustomKeyHandler(bool enabled) => m_customKeyHandlersEnabled = enabled;

    protected override void Awake()
    {
        base.Awake();
        if (ReferenceEquals(Instance, this))
        {
            m_configuration = SystemConfiguration.GetConfig<QXEngineCoreConfigurationAsset>();
            ProcessManager.LogInPlaceOfException = m_configuration.LogInPlaceOfException ? message => LogException(message, "") : null;
            Log.Written += OnHandleLog;
            Application.LowMemory += OnLowMemory;
        }
    }

    protected override void OnDestroy()
    {
        Log.Written -= OnHandleLog;
        Application.LowMemory -= OnLowMemory;
        base.OnDestroy();
    }

    private void OnHandleLog(LogLine line)
    {
        if (line.Type is LogType.Error or LogType.Assert)
        {
            LogError(line.Text, line.StackTrace);
        }
        else if (line.Type == LogType.Exception)
        {
            LogException(line.Text, line.StackTrace);
        }
    }

    private void OnLowMemory()
    {
        if (Engine.Time.UnscaledNow - m_lastLogTime >= m_configuration.LowMemoryIntervalSeconds && m_configuration.LowMemoryBreadcrumb.Length > 0)
        {
            m_lastLogTime = Engine.Time.UnscaledNow;
            Breadcrumb(m_configuration.LowMemoryBreadcrumb);
        }
        GC.Collect();
    }
}
