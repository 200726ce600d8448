using System.Runtime.CompilerServices;

namespace Corvane.Ui.Binding;

/// <summary>Tells what the elements of running graphs hold at the moment, for whoever looks for a fault in one.</summary>
public static class GlueDebug
{
    /// <summary>Graphs that nobody uses any more go by themselves.</summary>
    private static readonly ConditionalWeakTable<GlueRuntime, IReadOnlyDictionary<string, IGlueElement>> s_glueDebugLookup = [];

    /// <summary>The value of an element by its name in the document; null for one that gives none.</summary>
    public static string? GetValueAsString(GlueRuntime runtime, string guid) =>
        s_glueDebugLookup.TryGetValue(runtime, out IReadOnlyDictionary<string, IGlueElement>? elements) && elements.GetValueOrDefault(guid) is IGlueSource source
            ? source.DebugGetValue() ?? "null" : null;

    /// <summary>All elements that have a value, by their names.</summary>
    public static IEnumerable<(string Guid, string Value)> GetValues(GlueRuntime runtime) =>
        from guid in s_glueDebugLookup.TryGetValue(runtime, out IReadOnlyDictionary<string, IGlueElement>? elements) ? elements.Keys : []
        let value = GetValueAsString(runtime, guid)
        where value is not null
        select (guid, value);

    internal static void TrackRuntime(GlueRuntime runtime, IReadOnlyDictionary<string, IGlueElement> elements) => s_glueDebugLookup.AddOrUpdate(runtime, elements);
}
