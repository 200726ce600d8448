namespace Engine;

/// <summary>Places elements one after the other.</summary>
public abstract class LinearLayout(int along) : LayoutGroup
{
    public float Spacing { get; set; }

    /// <summary>Stretches the elements across the row or column.</summary>
    public bool FillAcross { get; set; }

    public override float PreferredSize(int axis)
    {
        float size = 0;
        foreach (RectTransform child in LayoutChildren)
        {
            float wish = LayoutPass.PreferredSize(child, axis);
            size = axis == along ? size + wish + Spacing : Math.Max(size, wish);
        }
        return PaddingOf(axis) + Math.Max(0, axis == along ? size - Spacing : size);
    }

    public override void Arrange(int axis)
    {
        float room = Element.Rect.Size[axis] - PaddingOf(axis), before = axis == 0 ? Padding.X : Padding.W;
        float fromStart = axis == 0 ? Alignment.X : 1 - Alignment.Y;
        if (axis != along)
        {
            foreach (RectTransform child in LayoutChildren)
            {
                float size = FillAcross ? room : LayoutPass.PreferredSize(child, axis);
                Place(child, axis, before + ((room - size) * fromStart), size);
            }
            return;
        }
        float left = room - (PreferredSize(axis) - PaddingOf(axis)), flexible = 0, givingWay = 0;
        foreach (RectTransform child in LayoutChildren)
        {
            flexible += FlexibleOf(child);
            givingWay += GivesWay(child) ? LayoutPass.PreferredSize(child, axis) : 0;
        }
        float kept = left < 0 && givingWay > 0 ? Math.Max(0, 1 + (left / givingWay)) : 1;
        float at = before + (flexible > 0 || kept < 1 ? 0 : left * fromStart);
        foreach (RectTransform child in LayoutChildren)
        {
            float size = (LayoutPass.PreferredSize(child, axis) * (GivesWay(child) ? kept : 1)) + (flexible > 0 ? Math.Max(0, left) * FlexibleOf(child) / flexible : 0);
            Place(child, axis, at, size);
            at += size + Spacing;
        }
    }

    private static bool GivesWay(RectTransform child) => child.SceneObject.GetComponent<LayoutElement>() is { GivesWay: true };

    private static float FlexibleOf(RectTransform child) => child.SceneObject.GetComponent<LayoutElement>()?.Flexible ?? 0;
}
