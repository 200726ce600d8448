namespace Quillon.Objects;

/// <summary>What the places of interface elements lack.</summary>
public static class RectTransformExtensions
{
    /// <summary>Fills the list with the direct children; one that is no interface element counts as null.</summary>
    public static void GetImmediateChildren(this RectTransform element, List<RectTransform?> children)
    {
        children.Clear();
        foreach (Transform child in element.Children)
        {
            children.Add(child as RectTransform);
        }
    }

    /// <summary>Lets an element fill its parent.</summary>
    public static void ResetToFullscreen(this RectTransform element) =>
        (element.AnchorMin, element.AnchorMax, element.SizeDelta, element.AnchoredPosition) = (Vector2.Zero, Vector2.One, Vector2.Zero, Vector2.Zero);

    /// <summary>The point of an element's edge that lies in a direction from its centre.</summary>
    public static Vector3 GetPointOnRectEdge(this RectTransform element, Vector2 localDirection)
    {
        float longest = Math.Max(Math.Abs(localDirection.X), Math.Abs(localDirection.Y));
        return new Vector3(element.Rect.Centre + (longest > 1e-5f ? localDirection / longest * element.Rect.Size / 2 : default), 0);
    }
}
