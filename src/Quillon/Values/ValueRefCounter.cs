namespace Quillon;

/// <summary>A thing that several users share, and how many they are.</summary>
public record struct ValueRefCounter<T>(T Reference, int RefCount)
{
    public static implicit operator T(ValueRefCounter<T> counter) => counter.Reference;
}
