using System.Reflection;

namespace Quillon.Objects;

/// <summary>What scene objects lack.</summary>
public static partial class SceneObjectExtensions
{
    public static void Destroy(this SceneObject sceneObject, bool destroyImmediate) => ComponentExtensions.DestroyObject(sceneObject, destroyImmediate);

    /// <summary>Destroys what lies directly below, the last one first.</summary>
    public static void RemoveAllChildren(this SceneObject sceneObject, bool destroyImmediate = false)
    {
        for (int i = sceneObject.Transform.Children.Count - 1; i >= 0; i--)
        {
            sceneObject.Transform.GetChild(i).SceneObject.Destroy(destroyImmediate);
        }
    }

    /// <summary>Destroys all components but the transform and those listed: the last one first, and those that others require at the end.</summary>
    public static void RemoveAllComponents(this SceneObject sceneObject, bool destroyImmediate = false, List<Component>? excludeList = null)
    {
        var components = new List<Component>();
        var required = new HashSet<Type>();
        foreach (Component component in sceneObject.Components)
        {
            if (component is not Transform && excludeList?.Contains(component) != true)
            {
                components.Insert(0, component);
                required.UnionWith(component.GetType().GetCustomAttributes<RequiresComponentAttribute>().SelectMany(requirement => requirement.Types));
            }
        }
        foreach (Component component in components.OrderBy(component => required.Contains(component.GetType())))
        {
            component.Destroy(destroyImmediate);
        }
    }

    /// <summary>The names from the root to the object, as in a/b/c.</summary>
    public static string GetHierarchyPath(this SceneObject sceneObject) => TransformUtils.GetSceneHierarchy(sceneObject.Transform);
}
