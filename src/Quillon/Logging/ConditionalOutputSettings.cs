namespace Quillon;

/// <summary>Which categories of messages are on as long as nobody has switched them.</summary>
public sealed class ConditionalOutputSettings
{
    private readonly bool m_defaultLogState = true;
    private readonly UnhandledLogBehaviour m_preInitialiseLogBehaviour = UnhandledLogBehaviour.ForceLog;
    private readonly List<LogStateOverride> m_defaultLogStateOverrides = [];

    public ConditionalOutputSettings()
    {
    }

    public ConditionalOutputSettings(bool defaultLogState, UnhandledLogBehaviour preInitialiseLogBehaviour, List<LogStateOverride> defaultLogStateOverrides) =>
        (m_defaultLogState, m_preInitialiseLogBehaviour, m_defaultLogStateOverrides) = (defaultLogState, preInitialiseLogBehaviour, defaultLogStateOverrides);

    /// <summary>What becomes of messages that come before the switches are loaded.</summary>
    public enum UnhandledLogBehaviour { ForceLog, Queue }

    public UnhandledLogBehaviour PreInitialiseLogBehaviour => m_preInitialiseLogBehaviour;

    public bool GetDefaultLogState(Type type) => m_defaultLogStateOverrides.Find(known => known.TypeName == type.FullName)?.Enabled ?? m_defaultLogState;

    public void SetDefaultLogState(Type type, bool value)
    {
        LogStateOverride? known = m_defaultLogStateOverrides.Find(known => known.TypeName == type.FullName);
        if (known is null)
        {
            m_defaultLogStateOverrides.Add(known = new LogStateOverride { TypeName = type.FullName! });
        }
        known.Enabled = value;
    }

    /// <summary>The state of one category.</summary>
    public sealed class LogStateOverride
    {
        public string TypeName { get; set; } = "";

        public bool Enabled { get; set; }
    }
}
