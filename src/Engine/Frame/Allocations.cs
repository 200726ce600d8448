namespace Engine;

/// <summary>Tells tests and tools which parts of a frame take new memory. A race should take none, or the collector stops it now and then.</summary>
public static class Allocations
{
    private static readonly Dictionary<string, long> s_found = [];
    private static bool s_isWatching;

    /// <summary>Bytes that are somebody's already, or that watching took.</summary>
    private static long s_explained;

    private static long Now => GC.GetAllocatedBytesForCurrentThread();

    /// <summary>Runs a frame and gives the bytes that each part took, by the names of component classes, routines and steps; parts that took none are not listed.</summary>
    public static IReadOnlyDictionary<string, long> In(Action frame)
    {
        s_found.Clear();
        (s_isWatching, s_explained) = (true, 0);
        frame();
        s_isWatching = false;
        return s_found;
    }

    internal static Mark Begin() => s_isWatching ? new Mark(Now, s_explained) : default;

    /// <summary>What came since the beginning was taken by this component, routine or method, but for what others have taken within.</summary>
    internal static void End(Mark begun, object part)
    {
        if (!s_isWatching)
        {
            return;
        }
        long now = Now, taken = now - begun.Bytes - (s_explained - begun.Explained);
        if (taken > 0)
        {
            string name = part is Delegate { Method: var method } ? $"{method.DeclaringType}.{method.Name}" : part.GetType().ToString();
            s_found[name] = s_found.GetValueOrDefault(name) + taken;
            s_explained += taken + Now - now;
        }
    }

    internal readonly record struct Mark(long Bytes, long Explained);
}
