namespace Quillon;

/// <summary>A plain object of which the last one made counts.</summary>
public abstract class Singleton<T> where T : Singleton<T>
{
    protected Singleton() => Instance = (T)this;

    public static T? Instance { get; private set; }

    public static bool NotNull => Instance is not null;

    public static bool IsNull => Instance is null;

    public static void ResetInstance() => Instance = null;
}
