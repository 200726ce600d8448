namespace Quillon.Objects;

/// <summary>Places in the tree of scene objects.</summary>
public static class TransformUtils
{
    public const string PathSeparator = "/";

    public static void ResetTransformToIdentity(Transform transform) => Place(transform, Vector3.Zero, Quaternion.Identity, Vector3.One);

    public static void CopyLocalTransform(Transform transformTo, Transform transformFrom) =>
        Place(transformTo, transformFrom.LocalPosition, transformFrom.LocalRotation, transformFrom.LocalScale);

    /// <summary>Hangs a child under another parent, where it has the same place as it had under the old one.</summary>
    public static void ParentAndRetainLocalTransform(Transform child, Transform? parent)
    {
        (Vector3 position, Quaternion rotation, Vector3 scale) = (child.LocalPosition, child.LocalRotation, child.LocalScale);
        child.SetParent(parent, keepWorld: false);
        Place(child, position, rotation, scale);
    }

    /// <summary>Whether an object has no size, of itself or because of one above it.</summary>
    public static bool HasZeroScale(SceneObject objectToCheck)
    {
        for (Transform? t = objectToCheck.Transform; t != null; t = t.Parent)
        {
            if (t.LocalScale.LengthSquared() < 1e-10f)
            {
                return true;
            }
        }
        return false;
    }

    /// <summary>What the rectangles of an element and of all below it cover, each taken in its own space; nothing for other objects.</summary>
    public static Rect CalculateBoundingRect(Transform? transform)
    {
        if (transform is not RectTransform element)
        {
            return default;
        }
        var parts = new List<RectTransform>();
        element.GetComponentsInChildren(true, parts);
        return Rect.Between(
            parts.Aggregate(element.Rect.Min, (least, part) => Vector2.Min(least, part.Rect.Min)),
            parts.Aggregate(element.Rect.Max, (most, part) => Vector2.Max(most, part.Rect.Max)));
    }

    /// <summary>The rectangle on the screen in which a camera sees an element; nothing for other objects.</summary>
    public static Rect CalculateScreenRect(Transform? transform, Camera? camera)
    {
        if (transform is not RectTransform element || camera == null)
        {
            return default;
        }
        Vector2 least = new(float.PositiveInfinity), most = -least;
        foreach (Vector2 corner in (ReadOnlySpan<Vector2>)[element.Rect.TopLeft(), element.Rect.TopRight(), element.Rect.BtmLeft(), element.Rect.BtmRight()])
        {
            Vector3 seen = camera.WorldToScreen(element.TransformPoint(new Vector3(corner, 0)));
            (least, most) = (Vector2.Min(least, new Vector2(seen.X, seen.Y)), Vector2.Max(most, new Vector2(seen.X, seen.Y)));
        }
        return Rect.Between(least, most);
    }

    /// <summary>Whether an object stands above another one.</summary>
    public static bool IsParentOf(Transform? parent, Transform child) => parent != null && child != parent && child.IsChildOf(parent);

    /// <summary>The names from the root to the object, as in root/child/name.</summary>
    public static string GetSceneHierarchy(Transform transform) => GetParentsSceneHierarchy(transform) + transform.Name;

    /// <summary>The names above an object, each with its separator, as in root/child/.</summary>
    public static string GetParentsSceneHierarchy(Transform transform) => transform.Parent is { } parent ? GetSceneHierarchy(parent) + PathSeparator : "";

    /// <summary>Fills the list with the components of the direct children.</summary>
    public static void GetImmediateChildrenOfType<T>(Transform transform, List<T> children) where T : class
    {
        children.Clear();
        foreach (Transform child in transform.Children)
        {
            if (child.GetComponent<T>() is { } found)
            {
                children.Add(found);
            }
        }
    }

    /// <summary>Brings the direct children with a component into an order, before all others. The list is the caller's, to be used again.</summary>
    public static void SortImmediateChildrenOfType<T>(Transform transform, Comparison<T> comparison, List<T> tempChildList) where T : Component
    {
        GetImmediateChildrenOfType(transform, tempChildList);
        tempChildList.Sort(comparison);
        for (int i = 0; i < tempChildList.Count; i++)
        {
            tempChildList[i].Transform.SiblingIndex = i;
        }
    }

    private static void Place(Transform transform, Vector3 position, Quaternion rotation, Vector3 scale) =>
        (transform.LocalPosition, transform.LocalRotation, transform.LocalScale) = (position, rotation, scale);
}
