namespace Quillon;

/// <summary>A component that pools may keep.</summary>
public interface IPoolable<T>
{
    /// <summary>Comes when the instance goes back: it must be as new.</summary>
    void ClearInstance();
}
