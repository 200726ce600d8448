namespace Quillon.Collections;

/// <summary>Replaces arrays by longer or shorter ones.</summary>
public static class ArrayUtils
{
    public static void Add<T>(ref T[] array, T item)
    {
        Array.Resize(ref array, array.Length + 1);
        array[^1] = item;
    }

    public static void AddRange<T>(ref T[] array, IReadOnlyList<T> items)
    {
        int length = array.Length;
        Array.Resize(ref array, length + items.Count);
        items.CopyTo(array, length);
    }

    public static void RemoveAt<T>(ref T[] array, int index)
    {
        ArgumentOutOfRangeException.ThrowIfGreaterThanOrEqual((uint)index, (uint)array.Length, nameof(index));
        array = [.. array[..index], .. array[(index + 1)..]];
    }
}
