using System.Reflection;

namespace Quillon.Objects;

/// <summary>Searches up, down and across scene objects, and copies.</summary>
public static class ObjectUtils
{
    private const BindingFlags DeclaredInstance = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>The object's own component or the first one below it, then the own one of each object above.</summary>
    public static T? FindComponentInTree<T>(SceneObject source) where T : class
    {
        T? found = source.GetComponent<T>() ?? source.GetComponentInChildren<T>(true);
        for (Transform? above = source.Transform.Parent; found is null && above != null; above = above.Parent)
        {
            found = above.GetComponent<T>();
        }
        return found;
    }

    /// <summary>The components of the direct children.</summary>
    public static void GetImmediateChildrenOfType<T>(Transform transform, List<T> children, bool includeInactive = true) where T : class
    {
        children.Clear();
        foreach (Transform child in transform.Children)
        {
            if ((includeInactive || child.SceneObject.ActiveSelf) && child.GetComponent<T>() is { } found)
            {
                children.Add(found);
            }
        }
    }

    /// <summary>Brings the direct children with a component into an order, before all others.</summary>
    public static void SortImmediateChildrenOfType<T>(Transform transform, Comparison<T> comparison) where T : Component
    {
        var children = new List<T>();
        GetImmediateChildrenOfType(transform, children);
        children.Sort(comparison);
        for (int i = 0; i < children.Count; i++)
        {
            children[i].Transform.SiblingIndex = i;
        }
    }

    /// <summary>The components of a scene, in the order of its objects.</summary>
    public static List<T> GetAllObjectsOfTypeFromScene<T>(Scene scene, bool includeInactive = true) where T : class
    {
        var all = new List<T>();
        foreach (SceneObject root in scene.Roots)
        {
            var found = new List<T>();
            root.GetComponentsInChildren(includeInactive, found);
            all.AddRange(found);
        }
        return all;
    }

    public static T GetOrAddComponent<T>(this SceneObject sceneObject) where T : Component, new() => sceneObject.GetComponent<T>() ?? sceneObject.AddComponent<T>();

    /// <summary>Adds a component of the same class, with everything that this class itself declares.</summary>
    public static T CopyComponent<T>(T original, SceneObject destination) where T : Component
    {
        var copy = (T)destination.AddComponent(original.GetType());
        foreach (FieldInfo field in original.GetType().GetFields(DeclaredInstance))
        {
            field.SetValue(copy, field.GetValue(original));
        }
        return copy;
    }

    /// <summary>The first object of this name, the source itself and inactive ones included.</summary>
    public static SceneObject? FindInChildren(SceneObject source, string name) => Find(source, o => o.Name == name);

    public static SceneObject? FindTagInChildren(SceneObject source, string tag) => Find(source, o => o.Tag == tag);

    /// <summary>Puts an object and all below it on a layer; a name that no layer has changes nothing.</summary>
    public static void SetLayerRecursively(SceneObject sceneObject, string layerName) => SetLayerRecursively(sceneObject, Layers.Find(layerName));

    public static void SetLayerRecursively(SceneObject sceneObject, int layer)
    {
        if (layer is < 0 or >= Layers.Count)
        {
            return;
        }
        sceneObject.Layer = layer;
        foreach (Transform child in sceneObject.Transform.Children)
        {
            SetLayerRecursively(child.SceneObject, layer);
        }
    }

    /// <summary>Shows or hides what lies directly below.</summary>
    public static void SetChildrenActive(SceneObject sceneObject, bool active)
    {
        foreach (Transform child in sceneObject.Transform.Children)
        {
            child.SceneObject.SetActive(active);
        }
    }

    public static void SortChildrenByName(Transform parent) => SortImmediateChildrenOfType<Transform>(parent, (a, b) => string.CompareOrdinal(a.Name, b.Name));

    /// <summary>How many objects are above one.</summary>
    public static int GetDepthInHierarchy(Transform transform) => transform.Parent is { } parent ? GetDepthInHierarchy(parent) + 1 : 0;

    /// <summary>Calls back for each object that lies so many levels further down.</summary>
    public static void ActionForEachChildAtDepth(Transform parent, Action<SceneObject> action, int targetDepth, bool ignoreIfParentInactive = false, int currentDepth = 0)
    {
        foreach (Transform child in parent.Children)
        {
            if (currentDepth == targetDepth)
            {
                action(child.SceneObject);
            }
            else if (child.SceneObject.ActiveSelf || !ignoreIfParentInactive)
            {
                ActionForEachChildAtDepth(child, action, targetDepth, ignoreIfParentInactive, currentDepth + 1);
            }
        }
    }

    /// <summary>Adds all objects below one, each after those below itself.</summary>
    public static void GetAllChildren_LeafFirst(Transform parent, List<Transform> children)
    {
        foreach (Transform child in parent.Children)
        {
            GetAllChildren_LeafFirst(child, children);
            children.Add(child);
        }
    }

    private static SceneObject? Find(SceneObject source, Func<SceneObject, bool> isWanted)
    {
        if (isWanted(source))
        {
            return source;
        }
        foreach (Transform child in source.Transform.Children)
        {
            if (Find(child.SceneObject, isWanted) is { } found)
            {
                return found;
            }
        }
        return null;
    }
}
