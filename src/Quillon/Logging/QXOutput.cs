using System.Diagnostics;
using System.Globalization;

namespace Quillon;

/// <summary>
/// The one door through which the game reports what happens. Plain messages and warnings exist in development builds only:
/// other builds do not even work out their texts. What takes a condition says nothing unless it holds.
/// </summary>
public static partial class QXOutput
{
    /// <summary>Other builds log only what is wrong, if they are allowed to log at all. Comes once the first scene is loaded.</summary>
    public static void OnRuntimeMethodLoad()
    {
        bool isForDevelopers = QXDebug.IsDevelopmentBuild || QXDebug.IsEditor;
        Engine.Log.Enabled = isForDevelopers || SystemConfiguration.GetConfig<QXEngineCoreConfigurationAsset>().AllowErrorLoggingInDistribution;
        Engine.Log.Filter = isForDevelopers ? EngineLogType.Log : EngineLogType.Assert;
        s_qxOutputPlugin.InternalSetDevelopmentBuild(Engine.Log.Enabled);
    }

    [Conditional(QXDebug.DebugConditional)]
    public static void Log(object? message, object? context = null) => Engine.Log.Message(Text(message), context);

    /// <summary>Logs a text with the colour in which viewers that know colours show it.</summary>
    [Conditional(QXDebug.DebugConditional)]
    public static void Log(string message, string color) => Log(message, null, color);

    [Conditional(QXDebug.DebugConditional)]
    public static void Log(object? message, object? context, string color) => Engine.Log.Message($"<color={color}>{Text(message)}</color>", context);

    [Conditional(QXDebug.DebugConditional)]
    public static void Log(bool condition, object? message, object? context = null)
    {
        if (condition)
        {
            Log(message, context);
        }
    }

    [Conditional(QXDebug.DebugConditional)]
    public static void LogFormat(string format, params object?[] args) => Engine.Log.Message(string.Format(CultureInfo.InvariantCulture, format, args));

    [Conditional(QXDebug.DebugConditional)]
    public static void LogFormat(bool condition, string format, params object?[] args)
    {
        if (condition)
        {
            LogFormat(format, args);
        }
    }

    [Conditional(QXDebug.DebugConditional)]
    public static void LogWarning(object? message, object? context = null) => Engine.Log.Warning(Text(message), context);

    [Conditional(QXDebug.DebugConditional)]
    public static void LogWarning(bool condition, object? message, object? context = null)
    {
        if (condition)
        {
            LogWarning(message, context);
        }
    }

    /// <summary>Reports a fault, also to those who collect crash reports: they hear the log, or are told here while it is off.</summary>
    public static void LogError(object? message, object? context = null)
    {
        Engine.Log.Error(Text(message), context);
        if (!Engine.Log.Enabled)
        {
            QXEngineCore.Instance.OrNull()?.LogError(Text(message), Environment.StackTrace);
        }
    }

    public static void LogError(bool condition, object? message, object? context = null)
    {
        if (condition)
        {
            LogError(message, context);
        }
    }

    public static void LogException(Exception exception, object? context = null, string? place = null)
    {
        Engine.Log.Exception(exception, context, place);
        if (!Engine.Log.Enabled)
        {
            QXEngineCore.Instance.OrNull()?.LogException(exception.Message, exception.StackTrace ?? "");
        }
    }

    /// <summary>Leaves a step for a later crash report.</summary>
    public static void Breadcrumb(string message) => QXEngineCore.Instance.OrNull()?.Breadcrumb(message);

    public static void Breadcrumb(bool condition, string message)
    {
        if (condition)
        {
            Breadcrumb(message);
        }
    }

    /// <summary>Leaves a step that only developers care for.</summary>
    public static void DevBreadcrumb(string message) => QXEngineCore.Instance.OrNull()?.DevBreadcrumb(message);

    public static void DevBreadcrumb(bool condition, string message)
    {
        if (condition)
        {
            DevBreadcrumb(message);
        }
    }

    private static string Text(object? message) => Convert.ToString(message, CultureInfo.InvariantCulture) ?? "null";
}
