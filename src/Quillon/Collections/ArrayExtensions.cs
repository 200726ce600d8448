using System.Globalization;

namespace Quillon.Collections;

/// <summary>Arrays that are checked, converted and reordered.</summary>
public static class ArrayExtensions
{
    /// <summary>Whether there is an array without gaps; destroyed engine objects may count as gaps.</summary>
    public static bool IsArrayValid<T>(this T?[]? array, bool checkEngineObjects) where T : class =>
        array is not null && Array.TrueForAll(array, element => checkEngineObjects ? EngineObject.IsAlive(element) : element is not null);

    public static bool Contains<T>(this T[] array, T item) => Array.IndexOf(array, item) >= 0;

    public static TTarget[] Convert<TFrom, TTarget>(this TFrom[] array, Func<TFrom, TTarget> convertMethod) => Array.ConvertAll(array, element => convertMethod(element));

    /// <summary>Converts every element with a method that also hears which type is wanted.</summary>
    public static TTarget[] Convert<TFrom, TTarget>(this TFrom[] array, Func<TFrom, Type, TTarget> convertMethod) => Array.ConvertAll(array, element => convertMethod(element, typeof(TTarget)));

    /// <summary>Converts every element: numbers to members of an enumeration, anything else as the platform does.</summary>
    public static TTarget[] Convert<TFrom, TTarget>(this TFrom[] array) => array.Convert<TFrom, TTarget>(typeof(TTarget).IsEnum
        ? static (element, type) => (TTarget)Enum.ToObject(type, element!)
        : static (element, type) => (TTarget)System.Convert.ChangeType(element, type, CultureInfo.InvariantCulture)!);

    /// <summary>The same, but false when an element cannot be converted.</summary>
    public static bool TryConvert<TFrom, TTarget>(this TFrom[] array, out TTarget[]? convertedArray) => Try(() => array.Convert<TFrom, TTarget>(), out convertedArray);

    public static bool TryConvert<TFrom, TTarget>(this TFrom[] array, out TTarget[]? convertedArray, Func<TFrom, TTarget> convertMethod) => Try(() => array.Convert(convertMethod), out convertedArray);

    public static bool TryConvert<TFrom, TTarget>(this TFrom[] array, out TTarget[]? convertedArray, Func<TFrom, Type, TTarget> convertMethod) => Try(() => array.Convert(convertMethod), out convertedArray);

    public static void SwapElements<T>(this T[] array, int indexA, int indexB) => (array[indexA], array[indexB]) = (array[indexB], array[indexA]);

    public static void SwapFirst<T>(this T[] array, int elementToSwapIndex) => array.SwapElements(0, elementToSwapIndex);

    public static void SwapLast<T>(this T[] array, int elementToSwapIndex) => array.SwapElements(elementToSwapIndex, array.Length - 1);

    private static bool Try<TTarget>(Func<TTarget[]> convert, out TTarget[]? convertedArray)
    {
        try
        {
            convertedArray = convert();
            return true;
        }
        catch (Exception)
        {
            convertedArray = null;
            return false;
        }
    }
}
