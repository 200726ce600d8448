using System.Diagnostics;
using System.Globalization;
using System.Text;

namespace Quillon;

/// <summary>
/// The one door through which the game reports what happens. Plain messages and warnings exist in development builds only:
/// other builds do not even work out their texts.
/// </summary>
public static class QXOutput
{
    private static readonly List<Func<string>> s_bugInfoProviders = [];
    private static readonly Dictionary<BugInfo, List<Func<string>>> s_specificBugInfoProviders = [];

    [Conditional(QXDebug.DebugConditional)]
    public static void Log(object? message, object? context = null) => Engine.Log.Message(Text(message), context);

    [Conditional(QXDebug.DebugConditional)]
    public static void LogWarning(object? message, object? context = null) => Engine.Log.Warning(Text(message), context);

    /// <summary>Reports a fault, also to those who collect crash reports.</summary>
    public static void LogError(object? message, object? context = null) => Engine.Log.Error(Text(message), context);

    public static void LogException(Exception exception, object? context = null, string? place = null) => Engine.Log.Exception(exception, context, place);

    /// <summary>Leaves a step for a later crash report.</summary>
    public static void Breadcrumb(string message) => QXEngineCore.Instance.OrNull()?.Breadcrumb(message);

    /// <summary>Leaves a step that only developers care for.</summary>
    public static void DevBreadcrumb(string message) => QXEngineCore.Instance.OrNull()?.DevBreadcrumb(message);

    /// <summary>Adds what a provider knows to every report of a known bug, or to the reports of one.</summary>
    public static void AddBugInfoProvider(Func<string> provider, BugInfo? bugInfo = null) => ProvidersOf(bugInfo).Add(provider);

    public static bool RemoveBugInfoProvider(Func<string> provider, BugInfo? bugInfo = null) => ProvidersOf(bugInfo).Remove(provider);

    /// <summary>Reports that a known bug has shown itself, with all that its providers know.</summary>
    public static void LogBugInfo(BugInfo bugInfo, string? optionalMessage = null)
    {
        string message = string.IsNullOrWhiteSpace(optionalMessage) ? "" : $"Message: {optionalMessage} - ";
        string text = $"{bugInfo} - {message}Quitting: {GameHost.Current?.IsQuitting == true}";
        string[] known = [.. s_bugInfoProviders.Concat(ProvidersOf(bugInfo)).Select(provider => provider())];
        QXEngineCore.Instance.OrNull()?.LogError(known.Length == 0 ? text : $"{text} - Extra Info: {string.Join(" - ", known)}", Environment.StackTrace);
    }

    /// <summary>Collects lines and reports them as one fault at the end of the scope, if there were any.</summary>
    public static ScopedStringBuilder GetErrorScopedStringBuilder() => new(new StringBuilder(), text =>
    {
        if (text.Length > 0)
        {
            LogError(text);
        }
    });

    private static List<Func<string>> ProvidersOf(BugInfo? bugInfo)
    {
        if (bugInfo is not { } known)
        {
            return s_bugInfoProviders;
        }
        if (!s_specificBugInfoProviders.TryGetValue(known, out List<Func<string>>? providers))
        {
            s_specificBugInfoProviders.Add(known, providers = []);
        }
        return providers;
    }

    private static string Text(object? message) => Convert.ToString(message, CultureInfo.InvariantCulture) ?? "null";
}
