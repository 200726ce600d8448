using System.Collections;

namespace Quillon.Objects;

/// <summary>What components lack.</summary>
public static partial class ComponentExtensions
{
    /// <summary>Stops a routine, if there is one, and forgets it.</summary>
    public static void SafeStopRoutine(this Component host, ref Routine? routine)
    {
        if (routine is not null)
        {
            host.StopRoutine(routine);
            routine = null;
        }
    }

    /// <summary>The same for somebody who has kept the steps instead of the routine.</summary>
    public static void SafeStopRoutine(this Component host, ref IEnumerator? routine)
    {
        if (routine is not null)
        {
            host.StopRoutine(routine);
            routine = null;
        }
    }

    /// <summary>Steps that run an action two frames later, when new interface elements have their places.</summary>
    public static IEnumerator WaitForUI(this Component component, Action action)
    {
        yield return null;
        yield return null;
        action();
    }

    public static void Destroy(this Component component, bool destroyImmediate) => DestroyObject(component, destroyImmediate);

    /// <summary>Destroys anything, at once or at the end of the frame.</summary>
    internal static void DestroyObject(EngineObject o, bool immediately)
    {
        if (immediately)
        {
            EngineObject.DestroyImmediate(o);
        }
        else
        {
            EngineObject.Destroy(o);
        }
    }
}
