using System.Text;
using Quillon.Collections;

namespace Quillon;

/// <summary>Reports that several places contribute to.</summary>
public static partial class QXOutput
{
    private static readonly QXOutputPlugin s_qxOutputPlugin = new QXOutputPluginMacOS();
    private static readonly List<Func<string>> s_bugInfoProvider = [];
    private static readonly Dictionary<BugInfo, List<Func<string>>> s_specificBugInfoProvider = [];
    private static readonly Stack<StringBuilder> s_stringBuilderPool = [];
    private static readonly Action<StringBuilder> s_errorScopedStringBuilderDisposeCallback = OnErrorScopedStringBuilderDisposed;

    /// <summary>Adds what a provider knows to every report of a known bug.</summary>
    public static void AddBugInfoProvider(Func<string> provider) => s_bugInfoProvider.Add(provider);

    /// <summary>Adds what a provider knows to the reports of one bug.</summary>
    public static void AddBugInfoProvider(BugInfo bugInfo, Func<string> provider) => s_specificBugInfoProvider.TryGetOrNew(bugInfo).Add(provider);

    public static bool RemoveBugInfoProvider(Func<string> provider) => s_bugInfoProvider.Remove(provider);

    public static bool RemoveBugInfoProvider(BugInfo bugInfo, Func<string> provider)
    {
        bool isRemoved = s_specificBugInfoProvider.TryGetValue(bugInfo, out List<Func<string>>? providers) && providers.Remove(provider);
        if (providers is [])
        {
            s_specificBugInfoProvider.Remove(bugInfo);
        }
        return isRemoved;
    }

    /// <summary>Reports to those who collect crash reports that a known bug has shown itself, with all that its providers know.</summary>
    public static void LogBugInfo(BugInfo bugInfo, string? optionalMessage = null)
    {
        string message = string.IsNullOrWhiteSpace(optionalMessage) ? "" : $"Message: {optionalMessage} - ";
        string text = $"{bugInfo} - {message}Quitting: {GameHost.Current?.IsQuitting == true}";
        string[] known = [.. s_bugInfoProvider.Concat(s_specificBugInfoProvider.GetValueOrDefault(bugInfo, [])).Select(provider => provider())];
        QXEngineCore.Instance.OrNull()?.LogError(known.Length == 0 ? text : $"{text} - Extra Info: {string.Join(" - ", known)}", Environment.StackTrace);
    }

    /// <summary>Swallows its text: plain messages are not collected.</summary>
    public static ScopedStringBuilder GetLogScopedStringBuilder() => default;

    /// <summary>Swallows its text: warnings are not collected.</summary>
    public static ScopedStringBuilder GetWarningScopedStringBuilder() => default;

    /// <summary>Collects lines and reports them as one fault at the end of the scope, if there were any.</summary>
    public static ScopedStringBuilder GetErrorScopedStringBuilder() =>
        new(s_stringBuilderPool.TryPop(out StringBuilder? buffer) ? buffer : new StringBuilder(), s_errorScopedStringBuilderDisposeCallback);

    public static void TestNativeLogError() => s_qxOutputPlugin.InternalTestNativeLogError();

    private static void OnErrorScopedStringBuilderDisposed(StringBuilder buffer)
    {
        LogError(buffer.Length > 0, buffer);
        s_stringBuilderPool.Push(buffer);
    }
}
