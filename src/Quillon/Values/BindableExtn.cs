namespace Quillon;

public static class BindableExtn
{
    /// <summary>Publishes a copy of the list if it holds anything else than the one before; no list counts as an empty one.</summary>
    public static void SetListValue<T>(this Bindable<List<T>?> source, IReadOnlyList<T>? value)
    {
        if (source.Value is not { } current || !current.SequenceEqual(value ?? []))
        {
            source.Value = [.. value ?? []];
        }
    }
}
