namespace Quillon;

/// <summary>Arithmetic for code that does not know its type. What a type cannot do fails with a not-supported error.</summary>
public interface IMaths<T>
{
    T Add(T left, T right) => throw Missing(nameof(Add));

    T Subtract(T left, T right) => throw Missing(nameof(Subtract));

    T Multiply(T left, T right) => throw Missing(nameof(Multiply));

    T Divide(T left, T right) => throw Missing(nameof(Divide));

    bool GreaterThan(T left, T right) => throw Missing(nameof(GreaterThan));

    bool GreaterThanOrEqual(T left, T right) => throw Missing(nameof(GreaterThanOrEqual));

    bool LessThan(T left, T right) => throw Missing(nameof(LessThan));

    bool LessThanOrEqual(T left, T right) => throw Missing(nameof(LessThanOrEqual));

    T Lerp(T left, T right, float t) => throw Missing(nameof(Lerp));

    private static NotSupportedException Missing(string operation) => new($"Type: {typeof(T).Name} does not support IMaths<T>.{operation}()");
}
