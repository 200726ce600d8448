namespace Quillon;

/// <summary>What services have to say to whoever looks into a fault: values by their names, gathered when they are asked for.</summary>
public static class QXDeveloperDiagnostics
{
    private static Action<IDictionary<string, string>>? s_handlers;

    public static IReadOnlyDictionary<string, string> CurrentDiagnostics { get; private set; } = new Dictionary<string, string>();

    /// <summary>Calls a service whenever somebody asks. It writes down what it knows.</summary>
    public static void AddHandler(Action<IDictionary<string, string>> handler) => s_handlers += handler;

    public static void RemoveHandler(Action<IDictionary<string, string>> handler) => s_handlers -= handler;

    /// <summary>Gathers all values anew.</summary>
    public static void RequestDiagnostics()
    {
        var diagnostics = new Dictionary<string, string>();
        s_handlers?.Invoke(diagnostics);
        CurrentDiagnostics = diagnostics;
    }
}
