namespace Quillon;

/// <summary>A value that holders share: each of them sees the others' changes.</summary>
public class ValueObject<T>
{
    public T? Value { get; set; }
}
