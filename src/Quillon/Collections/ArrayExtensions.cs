using System.Globalization;

namespace Quillon.Collections;

/// <summary>Arrays that are checked, converted, and replaced by longer or shorter ones.</summary>
public static class ArrayExtensions
{
    /// <summary>Whether there is an array without gaps; destroyed engine objects may count as gaps.</summary>
    public static bool IsArrayValid<T>(this T?[]? array, bool checkEngineObjects) where T : class =>
        array is not null && Array.TrueForAll(array, element => element is not null && (!checkEngineObjects || element is not EngineObject o || EngineObject.IsAlive(o)));

    /// <summary>Converts every element: numbers to members of an enumeration, anything else as the platform does.</summary>
    public static TTarget[] Convert<TFrom, TTarget>(this TFrom[] array) => Array.ConvertAll(array, element => typeof(TTarget).IsEnum
        ? (TTarget)Enum.ToObject(typeof(TTarget), element!) : (TTarget)System.Convert.ChangeType(element, typeof(TTarget), CultureInfo.InvariantCulture)!);

    /// <summary>The same, but false when an element cannot be converted.</summary>
    public static bool TryConvert<TFrom, TTarget>(this TFrom[] array, out TTarget[]? convertedArray, Converter<TFrom, TTarget>? convertMethod = null)
    {
        try
        {
            convertedArray = convertMethod is null ? array.Convert<TFrom, TTarget>() : Array.ConvertAll(array, convertMethod);
            return true;
        }
        catch (Exception)
        {
            convertedArray = null;
            return false;
        }
    }

    public static void SwapElements<T>(this T[] array, int indexA, int indexB) => (array[indexA], array[indexB]) = (array[indexB], array[indexA]);

    public static void SwapFirst<T>(this T[] array, int elementToSwapIndex) => array.SwapElements(0, elementToSwapIndex);

    public static void SwapLast<T>(this T[] array, int elementToSwapIndex) => array.SwapElements(elementToSwapIndex, array.Length - 1);

    public static void Add<T>(ref T[] array, T item) => array = [.. array, item];

    public static void AddRange<T>(ref T[] array, IReadOnlyList<T> items) => array = items.Count == 0 ? array : [.. array, .. items];

    public static void RemoveAt<T>(ref T[] array, int index)
    {
        ArgumentOutOfRangeException.ThrowIfGreaterThanOrEqual((uint)index, (uint)array.Length, nameof(index));
        array = [.. array[..index], .. array[(index + 1)..]];
    }
}
