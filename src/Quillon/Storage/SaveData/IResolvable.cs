namespace Quillon;

/// <summary>Something that can take in what another device has made of it.</summary>
public interface IResolvable<in T>
{
    void ResolveConflicts(T remoteData)
    {
    }
}
