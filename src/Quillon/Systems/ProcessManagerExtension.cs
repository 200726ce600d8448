using System.Collections;

namespace Quillon;

/// <summary>Questions about whether systems are ready.</summary>
public static class ProcessManagerExtension
{
    public static bool IsReady(this ISystem system) => system is not IZKSystem zkSystem || zkSystem.IsReady;

    public static bool IsReady<T>(this SystemRef<T> handle) where T : class => handle.GetSafe() is { } system && (system is not ISystem known || known.IsReady());

    public static bool TryGetReady<T>(this SystemRef<T> handle, out T? system) where T : class
    {
        system = handle.GetSafe();
        return handle.IsReady();
    }

    /// <summary>The system; one that is missing or not ready is reported.</summary>
    public static T? GetReady<T>(this SystemRef<T> handle) where T : class
    {
        if (!handle.IsReady())
        {
            QXEngineCore.LogOrThrowException($"System '{handle.SystemName}' is not ready.");
        }
        return handle.GetSafe();
    }

    /// <summary>Steps that end once the system is there and ready.</summary>
    public static IEnumerator WaitForReady<T>(this SystemRef<T> handle) where T : class
    {
        while (!handle.IsReady())
        {
            yield return null;
        }
    }
}
