namespace Quillon;

/// <summary>Holds a value and tells its observers when it changes. Assigning what it holds already tells nobody.</summary>
public class Observable<T>(T defaultValue, IEqualityComparer<T>? comparer = null) : IObservable<T>
{
    private readonly IEqualityComparer<T> m_comparer = comparer ?? EqualityComparer<T>.Default;

    public Observable() : this(default!)
    {
    }

    /// <summary>Comes with the new value; observers that are added meanwhile hear from the next change on.</summary>
    public event Action<T>? OnValueUpdated;

    public T Value { get; private set; } = defaultValue;

    public static implicit operator T(Observable<T> observable) => observable.Value;

    public void Assign(in T value)
    {
        if (!m_comparer.Equals(Value, value))
        {
            Value = value;
            OnValueUpdated?.Invoke(value);
        }
    }

    /// <summary>Tells the observers the value again, whether it changed or not.</summary>
    public void ValueUpdated() => OnValueUpdated?.Invoke(Value);

    public override string ToString() => Value?.ToString() ?? "null";
}
