namespace Quillon;

/// <summary>What the newer layers have made of a value so far.</summary>
public struct ResultCarrier<T>
{
    public bool HasValue { get; private set; }

    public T? Value { get; private set; }

    public void SetValue(T value) => (HasValue, Value) = (true, value);
}
