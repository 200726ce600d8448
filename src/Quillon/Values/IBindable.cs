namespace Quillon;

/// <summary>A value that others follow without knowing its type.</summary>
public interface IBindable
{
    object? GetValue();

    /// <summary>Hands the value over as what it is.</summary>
    void PassTo(IValueTaker taker);

    /// <summary>Has the listener called at each change; what is added or removed meanwhile counts from the next one on.</summary>
    void AddListener(Action listener);

    void RemoveListener(Action listener);

    Type GetBindableType();
}
