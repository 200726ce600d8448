using System.Collections;

namespace Quillon.Objects;

/// <summary>What components and scene objects lack.</summary>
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

    /// <summary>Steps that run an action two frames later, when new interface elements have their places.</summary>
    public static IEnumerator WaitForUI(this Component component, Action action)
    {
        yield return null;
        yield return null;
        action();
    }

    public static void Destroy(this Component component, bool destroyImmediate) => Destroy((EngineObject)component, destroyImmediate);

    public static void Destroy(this SceneObject sceneObject, bool destroyImmediate) => Destroy((EngineObject)sceneObject, destroyImmediate);

    /// <summary>Destroys what lies directly below, the last one first.</summary>
    public static void RemoveAllChildren(this SceneObject sceneObject, bool destroyImmediate = false)
    {
        for (int i = sceneObject.Transform.Children.Count - 1; i >= 0; i--)
        {
            sceneObject.Transform.GetChild(i).SceneObject.Destroy(destroyImmediate);
        }
    }

    /// <summary>Destroys all components but the transform and those listed, the last one first.</summary>
    public static void RemoveAllComponents(this SceneObject sceneObject, bool destroyImmediate = false, List<Component>? excludeList = null)
    {
        for (int i = sceneObject.Components.Count - 1; i >= 0; i--)
        {
            if (sceneObject.Components[i] is var component and not Transform && excludeList?.Contains(component) != true)
            {
                component.Destroy(destroyImmediate);
            }
        }
    }

    /// <summary>The names from the root to the object, as in a/b/c.</summary>
    public static string GetHierarchyPath(this SceneObject sceneObject) => TransformUtils.GetSceneHierarchy(sceneObject.Transform);

    private static void Destroy(EngineObject o, bool immediately)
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
