namespace Quillon;

/// <summary>Where errors, steps and facts of the running game come together for those who write crash reports; also says what device this is.</summary>
public sealed partial class QXEngineCore : ComponentSingleton<QXEngineCore>
{
    private QXEngineCoreConfigurationAsset m_engineCoreConfigurationAsset = null!;
    private double m_lastLogTime = double.MinValue;

    /// <summary>Reports that something needed is missing: as an exception, or, where the settings say so, to the handlers of exceptions, and the game goes on.</summary>
    public static void LogOrThrowException(string message)
    {
        if (Instance is not { m_engineCoreConfigurationAsset.LogInPlaceOfException: true } core)
        {
            throw new NullReferenceException(message);
        }
        core.LogException(message, "");
    }

    protected override void Awake()
    {
        base.Awake();
        m_engineCoreConfigurationAsset = SystemConfiguration.GetConfig<QXEngineCoreConfigurationAsset>();
        if (ReferenceEquals(Instance, this))
        {
            s_engineCoreNativeBridge.Initialise(this);
            Log.Written += OnHandleLog;
            if (m_engineCoreConfigurationAsset.LowMemoryConfig.Enabled)
            {
                Application.LowMemory += OnLowMemory;
            }
        }
    }

    protected override void OnDestroy()
    {
        Log.Written -= OnHandleLog;
        Application.LowMemory -= OnLowMemory;
        base.OnDestroy();
    }

    /// <summary>Comes on the thread that logged the line.</summary>
    private void OnHandleLog(LogLine line)
    {
        if (line.Type is EngineLogType.Error or EngineLogType.Assert)
        {
            LogError(line.Text, line.StackTrace);
        }
        else if (line.Type == EngineLogType.Exception)
        {
            LogException(line.Text, line.StackTrace);
        }
    }

    private void OnLowMemory()
    {
        QXEngineCoreConfigurationAsset.LowMemoryConfiguration configuration = m_engineCoreConfigurationAsset.LowMemoryConfig;
        if (Engine.Time.UnscaledNow - m_lastLogTime >= configuration.MinimumLogIntervalSeconds && configuration.BreadcrumbMessage.Length > 0)
        {
            m_lastLogTime = Engine.Time.UnscaledNow;
            QXOutput.Breadcrumb(configuration.BreadcrumbMessage);
        }
        if (configuration.TriggerResourcesUnloadAssets)
        {
            Resources.UnloadUnused();
        }
    }
}
