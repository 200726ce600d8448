namespace Quillon;

/// <summary>The one door through which the game reports what happens.</summary>
public static class QXOutput
{
    /// <summary>Hears the steps that a crash report shows.</summary>
    public static event Action<string>? OnBreadcrumb;

    public static void Log(object? message, object? context = null) => Engine.Log.Message(Text(message), context);

    public static void LogWarning(object? message, object? context = null) => Engine.Log.Warning(Text(message), context);

    public static void LogError(object? message, object? context = null) => Engine.Log.Error(Text(message), context);

    public static void LogException(Exception exception, object? context = null, string? place = null) => Engine.Log.Exception(exception, context, place);

    /// <summary>Leaves a step for a later crash report.</summary>
    public static void Breadcrumb(string text) => OnBreadcrumb?.Invoke(text);

    private static string Text(object? message) => Convert.ToString(message, System.Globalization.CultureInfo.InvariantCulture) ?? "null";
}
