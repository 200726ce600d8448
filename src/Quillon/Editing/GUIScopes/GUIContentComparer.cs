namespace Quillon.Editing;

/// <summary>Sorts labels by their texts; a missing one comes first.</summary>
public sealed class GUIContentComparer(StringComparison stringComparison) : IComparer<GUIContent?>
{
    public static readonly GUIContentComparer Comparer = new(StringComparison.Ordinal);

    public int Compare(GUIContent? x, GUIContent? y) => string.Compare(x?.Text, y?.Text, stringComparison);
}
