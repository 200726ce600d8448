/*
 * Gives generic code static arithmetic on T by passing calls on to a single IMaths<T> object.
 * Create chooses that object when the class is first used for a T, and the choice then stays for
 * the life of the program. Whether an operation works depends on the chosen object, so a supported
 * T can still throw NotSupportedException for one of them.
 */
namespace Quillon;

/// <summary>The arithmetic of one type; a type may also bring its own by being an <see cref="IMaths{T}"/> of itself.</summary>
public static class GenericMaths<T>
{
    /// <summary>
    /// A static field of a generic class exists separately for each T, so the type switch runs once
    /// per type and not per call. An error in Create reaches the caller wrapped in a
    /// TypeInitializationException.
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

    /// <summary>
    /// Works for float, the vectors, Colour and types that bring their own Lerp; int or double
    /// throw, as NumberMaths has none.
    /// </summary>
    public static T Lerp(T left, T right, float t) => s_implementation.Lerp(left, right, t);

    /// <summary>
    /// The check for an own implementation must precede the switch, where such a type would
    /// otherwise reach the throwing arm. To support another built-in type, add an arm whose object
    /// implements IMaths of exactly that type, or the cast in s_implementation fails.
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
