/*
 * Lets generic code calculate with a T by forwarding static calls to one IMaths<T> object per
 * type. GenericMaths<T> picks that object on first use: the type itself if it implements the
 * interface, else a number, string or vector implementation. An operation that the chosen class
 * does not define lands in the interface's default body, which throws. Lerp is therefore missing
 * for the built-in numbers other than float.
 */
namespace Quillon;

/// <summary>Arithmetic for code that does not know its type. What a type cannot do fails with a not-supported error.</summary>
public interface IMaths<T>
{
    /// <summary>
    /// The default bodies let an implementation write only what it supports. They are reached
    /// through the interface, which is how GenericMaths&lt;T&gt; holds its implementation.
    /// </summary>
    T Add(T left, T right) => throw Missing(nameof(Add));

    T Subtract(T left, T right) => throw Missing(nameof(Subtract));

    T Multiply(T left, T right) => throw Missing(nameof(Multiply));

    T Divide(T left, T right) => throw Missing(nameof(Divide));

    bool GreaterThan(T left, T right) => throw Missing(nameof(GreaterThan));

    bool GreaterThanOrEqual(T left, T right) => throw Missing(nameof(GreaterThanOrEqual));

    bool LessThan(T left, T right) => throw Missing(nameof(LessThan));

    bool LessThanOrEqual(T left, T right) => throw Missing(nameof(LessThanOrEqual));

    T Lerp(T left, T right, float t) => throw Missing(nameof(Lerp));

    /// <summary>
    /// Returns the exception so that the callers can throw it in an expression; nameof supplies the
    /// operation that was asked for.
    /// </summary>
    private static NotSupportedException Missing(string operation) => new($"Type: {typeof(T).Name} does not support IMaths<T>.{operation}()");
}

/// <summary>The arithmetic of one type; a type may also bring its own by being an <see cref="IMaths{T}"/> of itself.</summary>
public static class GenericMaths<T>
{
    /// <summary>
    /// Created once for each T. If Create throws, callers see a TypeInitializationException around
    /// its error, and later uses of the same T fail again.
    /// </summary>
    private static readonly IMaths<T> s_implementation = (IMaths<T>)Create();

    /// <summary>Makes sure that the type is supported.</summary>
    public static void Initialise() => _ = s_implementation;

    public static T Add(T left, T right) => s_implementation.Add(left, right);

    public static T Subtract(T left, T right) => s_implementation.Subtract(left, right);

    public static T Multiply(T left, T right) => s_implementation.Multiply(left, right);

    public static T Divide(T left, T right) => s_implementation.Divide(left, right);

    public static bool GreaterThan(T left, T right) => s_implementation.GreaterThan(left, right);

    public static bool GreaterThanOrEqual(T left, T right) => s_implementation.GreaterThanOrEqual(left, right);

    public static bool LessThan(T left, T right) => s_implementation.LessThan(left, right);

    public static bool LessThanOrEqual(T left, T right) => s_implementation.LessThanOrEqual(left, right);

    public static T Lerp(T left, T right, float t) => s_implementation.Lerp(left, right, t);

    /// <summary>
    /// A type's own implementation comes first and needs a public parameterless constructor if it
    /// is a class. The result is object because the arms build different closed types; the cast in
    /// s_implementation is valid when the arm matches T. Vectors and colours have no type code of
    /// their own and are compared by type.
    /// </summary>
    private static object Create() => typeof(IMaths<T>).IsAssignableFrom(typeof(T)) ? Activator.CreateInstance<T>()! : Type.GetTypeCode(typeof(T)) switch
    {
        TypeCode.Byte => new NumberMaths<byte>(),
        TypeCode.SByte => new NumberMaths<sbyte>(),
        TypeCode.Char => new NumberMaths<char>(),
        TypeCode.Int16 => new NumberMaths<short>(),
        TypeCode.UInt16 => new NumberMaths<ushort>(),
        TypeCode.Int32 => new NumberMaths<int>(),
        TypeCode.UInt32 => new NumberMaths<uint>(),
        TypeCode.Int64 => new NumberMaths<long>(),
        TypeCode.UInt64 => new NumberMaths<ulong>(),
        TypeCode.Single => new FloatMaths(),
        TypeCode.Double => new NumberMaths<double>(),
        TypeCode.Decimal => new NumberMaths<decimal>(),
        TypeCode.String => new StringMaths(),
        _ when typeof(T) == typeof(Vector2) => new MixingMaths<Vector2>((a, b) => a + b, (a, b) => a - b, (a, b, t) => a + ((b - a) * t)),
        _ when typeof(T) == typeof(Vector3) => new MixingMaths<Vector3>((a, b) => a + b, (a, b) => a - b, (a, b, t) => a + ((b - a) * t)),
        _ when typeof(T) == typeof(Vector4) => new MixingMaths<Vector4>((a, b) => a + b, (a, b) => a - b, (a, b, t) => a + ((b - a) * t)),
        _ when typeof(T) == typeof(Colour) => new MixingMaths<Colour>((a, b) => new(a.R + b.R, a.G + b.G, a.B + b.B, a.A + b.A), (a, b) => new(a.R - b.R, a.G - b.G, a.B - b.B, a.A - b.A), Colour.Lerp),
        _ => throw new NotSupportedException($"Type {typeof(T).Name} does not support generic maths. Add support by implementing the IMaths<T> interface."),
    };
}

/// <summary>Integers wrap around, and give 0 when divided by 0.</summary>
internal class NumberMaths<T> : IMaths<T> where T : INumber<T>, IMinMaxValue<T>
{
    /// <summary>
    /// Halving decides: 1 / 2 is 0 for integers but 0.5 for double and decimal. The first test
    /// alone would not do, since the largest double is a whole number too.
    /// </summary>
    private static readonly bool s_isInteger = T.IsInteger(T.MaxValue) && T.One / (T.One + T.One) == T.Zero;

    /// <summary>
    /// Bytes 200 + 100 give 44. Decimal ignores unchecked and throws on overflow, while float and
    /// double go to infinity.
    /// </summary>
    public T Add(T left, T right) => unchecked(left + right);

    public T Subtract(T left, T right) => unchecked(left - right);

    public T Multiply(T left, T right) => unchecked(left * right);

    public T Divide(T left, T right)
    {
        if (!s_isInteger)
        {
            // By zero, float and double give infinity or NaN, and decimal throws.
            return left / right;
        }
        // Dividing the smallest signed value by -1 would throw, so -1 is handled by negation,
        // which wraps: int.MinValue stays int.MinValue. For unsigned types 0 - 1 is the largest
        // value; IsNegative keeps it on the normal path, so byte 255 / 255 is 1.
        return right == T.Zero ? T.Zero : right == unchecked(T.Zero - T.One) && T.IsNegative(right) ? unchecked(T.Zero - left) : left / right;
    }

    public bool GreaterThan(T left, T right) => left > right;

    public bool GreaterThanOrEqual(T left, T right) => left >= right;

    public bool LessThan(T left, T right) => left < right;

    public bool LessThanOrEqual(T left, T right) => left <= right;
}

/// <summary>
/// IMaths&lt;float&gt; must be named again here: without it the interface would keep using the
/// throwing default of Lerp that comes with the base class.
/// </summary>
internal sealed class FloatMaths : NumberMaths<float>, IMaths<float>
{
    public float Lerp(float left, float right, float t) => Engine.Maths.Lerp(left, right, t);
}

/// <summary>
/// Only joining is defined; the other operations throw through the interface. A null operand counts
/// as empty text.
/// </summary>
internal sealed class StringMaths : IMaths<string>
{
    public string Add(string left, string right) => left + right;
}

/// <summary>Vectors and colours can be added and mixed only.</summary>
internal sealed class MixingMaths<T>(Func<T, T, T> add, Func<T, T, T> subtract, Func<T, T, float, T> lerp) : IMaths<T>
{
    public T Add(T left, T right) => add(left, right);

    /// <summary>
    /// Subtraction works as well; multiplying, dividing and comparing fall to the throwing
    /// defaults.
    /// </summary>
    public T Subtract(T left, T right) => subtract(left, right);

    /// <summary>
    /// The vector formulas would run past the ends, so t is limited first: 1.5 gives right.
    /// </summary>
    public T Lerp(T left, T right, float t) => lerp(left, right, Engine.Maths.Clamp01(t));
}
