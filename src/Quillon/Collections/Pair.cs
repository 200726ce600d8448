namespace Quillon;

/// <summary>Two values that can be changed.</summary>
public sealed class Pair<T1, T2>(T1 first, T2 second)
{
    private static readonly Pair<T1, T2> s_instance = new();

    public Pair() : this(default!, default!)
    {
    }

    public T1 First { get; set; } = first;

    public T2 Second { get; set; } = second;

    /// <summary>The one shared pair with these values. It is for use at once: the next call changes it.</summary>
    public static Pair<T1, T2> Instance(T1 first, T2 second)
    {
        (s_instance.First, s_instance.Second) = (first, second);
        return s_instance;
    }
}
