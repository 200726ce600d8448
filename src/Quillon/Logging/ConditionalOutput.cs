using System.Diagnostics;

namespace Quillon;

/// <summary>Marks a category of messages that can be switched on and off by itself. Its key is its full name.</summary>
public interface IConditionalLogger;

/// <summary>Which categories of messages are on as long as nobody has switched them.</summary>
public sealed class ConditionalOutputConfiguration : SingleDataAsset
{
    private readonly bool m_defaultLogState = true;
    private readonly string[] m_switchedLoggers = [];

    /// <summary>The state of a category; those named in the file have the other one.</summary>
    public bool GetDefaultLogState(string key) => m_defaultLogState != m_switchedLoggers.Contains(key);
}

/// <summary>Messages by category, for development builds. What was switched stays so on this device.</summary>
public static class ConditionalOutput
{
    private static readonly Dictionary<Type, bool> s_conditionalLoggerLookup = [];

    public static event Action? OnConditionalLoggerToggled;

    [Conditional(QXDebug.DebugConditional)]
    public static void ConditionalLog<T>(object? message, object? context = null) where T : IConditionalLogger
    {
        if (IsEnabled(typeof(T)))
        {
            QXOutput.Log($"{typeof(T).Name} - {message}", context);
        }
    }

    /// <summary>Switches a category, or turns its switch over.</summary>
    [Conditional(QXDebug.DebugConditional)]
    public static void ToggleLog<T>(bool? enabled = null) where T : IConditionalLogger
    {
        bool state = enabled ?? !IsEnabled(typeof(T));
        s_conditionalLoggerLookup[typeof(T)] = state;
        Preferences.SetInt(typeof(T).FullName!, state ? 1 : 0);
        Preferences.Save();
        OnConditionalLoggerToggled?.Invoke();
    }

    public static bool IsEnabled(Type category)
    {
        if (!s_conditionalLoggerLookup.TryGetValue(category, out bool state))
        {
            string key = category.FullName!;
            bool usual = Resources.Find<ConditionalOutputConfiguration>(nameof(ConditionalOutputConfiguration))?.GetDefaultLogState(key) ?? true;
            s_conditionalLoggerLookup[category] = state = Preferences.GetInt(key, usual ? 1 : 0) == 1;
        }
        return state;
    }
}
