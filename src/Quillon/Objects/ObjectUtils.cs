namespace Quillon.Objects;

public static partial class ObjectUtils
{
    /// <summary>The first object of this name, the source itself and inactive ones included.</summary>
    public static SceneObject? FindInChildren(SceneObject source, string name) => Find(source, o => o.Name == name);

    public static SceneObject? FindTagInChildren(SceneObject source, string tag) => Find(source, o => o.Tag == tag);

    /// <summary>The names from the root to the object, as in a/b/c.</summary>
    public static string GetSceneObjectPath(SceneObject sceneObject) => sceneObject.GetHierarchyPath();

    /// <summary>Puts an object and all below it on a layer; a name that no layer has changes nothing.</summary>
    public static void SetLayerRecursively(SceneObject sceneObject, string? layerName) => SetLayerRecursively(sceneObject, string.IsNullOrEmpty(layerName) ? -1 : Layers.Find(layerName));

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

    /// <summary>Destroys what lies directly below, the last one first.</summary>
    public static void DestroyChildren(SceneObject sceneObject) => sceneObject.RemoveAllChildren();

    public static void SortChildrenByName(Transform parent) => TransformUtils.SortImmediateChildrenOfType<Transform>(parent, (a, b) => string.CompareOrdinal(a.Name, b.Name), []);

    /// <summary>How many objects are above one.</summary>
    public static int GetDepthInHierarchy(Transform transform) => transform.Parent is { } parent ? GetDepthInHierarchy(parent) + 1 : 0;

    /// <summary>
    /// A number that grows from object to object down the tree, as far as its digits go: ten children or more reach into the next branch.
    /// <see cref="SceneObjectsHierarchySort"/> has no such limit.
    /// </summary>
    public static double GetGlobalHierarchyIndex(Transform transform) => transform.Parent is not { } parent
        ? transform.SiblingIndex
        : GetGlobalHierarchyIndex(parent) + ((transform.SiblingIndex + 1) / (parent.Children.Count + 1d) / MathF.Pow(10, GetDepthInHierarchy(transform) - 1));

    /// <summary>The order of two objects from the top of the tree down: parents before their children, first scenes before later ones.</summary>
    public static int SceneObjectsHierarchySort(SceneObject a, SceneObject b)
    {
        if (!ReferenceEquals(a.Scene, b.Scene))
        {
            return a.Scene.Index.CompareTo(b.Scene.Index);
        }
        Transform left = a.Transform, right = b.Transform;
        int leftDepth = GetDepthInHierarchy(left), rightDepth = GetDepthInHierarchy(right), common = Math.Min(leftDepth, rightDepth);
        (left, right) = (GetAncestor(left, leftDepth - common), GetAncestor(right, rightDepth - common));
        while (!ReferenceEquals(left.Parent, right.Parent))
        {
            (left, right) = (left.Parent!, right.Parent!);
        }
        return ReferenceEquals(left, right) ? leftDepth.CompareTo(rightDepth) : left.SiblingIndex.CompareTo(right.SiblingIndex);
    }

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

    /// <summary>Lets an object show a mesh that neither throws nor takes shadows.</summary>
    public static void AddMeshFilterAndRenderer(SceneObject sceneObject, Mesh mesh, Material material, int sortOrder)
    {
        MeshRenderer renderer = sceneObject.AddComponent<MeshRenderer>();
        (renderer.Mesh, renderer.SharedMaterial, renderer.SortingOrder) = (mesh, material, sortOrder);
    }

    private static Transform GetAncestor(Transform transform, int levels) => levels == 0 ? transform : GetAncestor(transform.Parent!, levels - 1);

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
