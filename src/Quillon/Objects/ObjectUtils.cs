namespace Quillon.Objects;

public static partial class ObjectUtils
{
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

    public static void SortChildrenByName(Transform parent) => TransformUtils.SortImmediateChildrenOfType<Transform>(parent, (a, b) => string.CompareOrdinal(a.Name, b.Name), []);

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
