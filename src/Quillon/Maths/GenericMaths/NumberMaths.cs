/*
 * Does wrapping arithmetic and comparisons for one number type, with division choosing its path by
 * a check made once per T.
 */
namespace Quillon;

/// <summary>Integers wrap around, and give 0 when divided by 0.</summary>
internal class NumberMaths<T> : IMaths<T> where T : INumber<T>, IMinMaxValue<T>
{
    /// <summary>
    /// Floating-point maxima are whole numbers too, so 1 / 2 decides: 0 for int, 0.5 for float.
    /// </summary>
    private static readonly bool s_isInteger = T.IsInteger(T.MaxValue) && T.One / (T.One + T.One) == T.Zero;

    public T Add(T left, T right) => unchecked(left + right);

    public T Subtract(T left, T right) => unchecked(left - right);

    public T Multiply(T left, T right) => unchecked(left * right);

    public T Divide(T left, T right)
    {
        if (!s_isInteger)
        {
            return left / right;
        }
        // int.MinValue / -1 would throw, so negation wraps it instead; IsNegative keeps out
        // unsigned types, where 0 - 1 is the maximum.
        return right == T.Zero ? T.Zero : right == unchecked(T.Zero - T.One) && T.IsNegative(right) ? unchecked(T.Zero - left) : left / right;
    }

    public bool GreaterThan(T left, T right) => left > right;

    public bool GreaterThanOrEqual(T left, T right) => left >= right;

    public bool LessThan(T left, T right) => left < right;

    public bool LessThanOrEqual(T left, T right) => left <= right;
}
