using System.Globalization;

namespace Quillon;

/// <summary>Operations on numbers.</summary>
public static class NumericExtensions
{
    /// <summary>Compares, and finds numbers equal that are no further apart than the tolerance.</summary>
    public static int CompareTo(this float value, float other, float tolerance) => Math.Abs(value - other) <= tolerance ? 0 : value > other ? 1 : -1;

    public static bool IsValid(this float value) => float.IsFinite(value);

    /// <summary>The number without its decimals, or the nearest that an integer can hold; for an infinite one always the lowest.</summary>
    internal static int ToInt(this float value) => float.IsInfinity(value) ? int.MinValue : (int)value;

    /// <summary>Writes numbers as "(1.00, 2.50)", the same on every machine.</summary>
    internal static string ToDebugString(ReadOnlySpan<float> numbers, int numDecimalPlaces)
    {
        OpString text = OpString.i;
        foreach (float number in numbers)
        {
            text = text + (text.Length == 0 ? "(" : ", ") + number.ToString($"F{numDecimalPlaces}", CultureInfo.InvariantCulture);
        }
        return text + ")";
    }

    /// <summary>Reads exactly as many numbers as there is room for.</summary>
    internal static bool TryParse(string? text, Span<float> numbers)
    {
        string[] parts = text is ['(', .. string inner, ')'] ? inner.Split(',') : [];
        bool isWhole = parts.Length == numbers.Length;
        for (int i = 0; isWhole && i < parts.Length; i++)
        {
            isWhole = float.TryParse(parts[i], CultureInfo.InvariantCulture, out numbers[i]);
        }
        return isWhole;
    }
}
