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

/// <summary>What holds before content files can be read. A game may derive from it to change that.</summary>
public class ConditionalOutputPreInitialiseSettings
{
    public virtual bool DefaultLogState => true;

    public virtual ConditionalOutputSettings.UnhandledLogBehaviour PreInitialiseLogBehaviour => ConditionalOutputSettings.UnhandledLogBehaviour.ForceLog;

    public virtual List<ConditionalOutputSettings.LogStateOverride> DefaultLogStateOverrides => [];

    public ConditionalOutputSettings CreateConditionalOutputSettings() => new(DefaultLogState, PreInitialiseLogBehaviour, DefaultLogStateOverrides);
}

/// <summary>The content file with the settings.</summary>
public sealed class ConditionalOutputConfiguration : SingleDataAsset
{
    public const string FileName = "ConditionalOutputConfiguration";

    private readonly ConditionalOutputSettings m_conditionalOutputSettings = new();

    public ConditionalOutputSettings ConditionalOutputSettings => m_conditionalOutputSettings;
}
