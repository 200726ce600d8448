using System.Text.RegularExpressions;

namespace Corvane.Screens.Developer;

/// <summary>Knows under which name the engine measures what a marker stands for.</summary>
public static partial class QXProfilerMarkerConverter
{
    private static readonly Dictionary<QXProfilerMarker, string> s_names =
        Enum.GetValues<QXProfilerMarker>().Where(static marker => marker != QXProfilerMarker.None).ToDictionary(static marker => marker, static marker => WordBorder().Replace(marker.ToString(), " "));

    /// <summary>The engine's name, such as "GC Used Memory" for <see cref="QXProfilerMarker.GCUsedMemory"/>; null for none.</summary>
    public static string? GetName(QXProfilerMarker marker) => s_names.GetValueOrDefault(marker);

    [GeneratedRegex("(?<=[a-z])(?=[A-Z])|(?<=[A-Z])(?=[A-Z][a-z])")]
    private static partial Regex WordBorder();
}
