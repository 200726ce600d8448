namespace Quillon;

/// <summary>Gives instances of a template and takes them back.</summary>
public interface IPool<T>
{
    T? SpawnInstance();

    bool DespawnInstance(T instance);
}
