namespace Quillon;

/// <summary>Something whose value others watch.</summary>
public interface IObservable<T>
{
    event Action<T>? OnValueUpdated;
}
