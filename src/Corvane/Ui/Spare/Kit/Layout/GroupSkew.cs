namespace Corvane.Ui.Kit;

/// <summary>Moves elements onto a slanting line: the further along one axis, the further on the other.</summary>
public static class GroupSkew
{
    /// <param name="element">What is moved.</param>
    /// <param name="skewAmount">How far for each unit along the other axis.</param>
    /// <param name="axis">The axis on which it is moved: 0 for sideways, 1 for up and down.</param>
    /// <param name="resetPosition">Whether its place on that axis counts for nothing, so that the same call moves it only once.</param>
    /// <param name="useLocalInsteadOfAnchored">Whether its way along the other axis is measured from its parent's pivot and not from its own anchor.</param>
    public static void Skew(RectTransform element, float skewAmount, int axis, bool resetPosition, bool useLocalInsteadOfAnchored)
    {
        Vector3 place = element.LocalPosition;
        float along = useLocalInsteadOfAnchored ? place[1 - axis] : element.AnchoredPosition[1 - axis];
        place[axis] = (resetPosition ? 0 : place[axis]) + (along * skewAmount);
        element.LocalPosition = place;
    }

    /// <summary>Moves elements that were just placed, first sideways and then up and down.</summary>
    public static void Skew(IReadOnlyList<RectTransform> elements, Vector2 skewAmount, bool useLocalInsteadOfAnchored)
    {
        foreach (RectTransform element in elements)
        {
            Skew(element, skewAmount.X, 0, resetPosition: false, useLocalInsteadOfAnchored);
            Skew(element, skewAmount.Y, 1, resetPosition: false, useLocalInsteadOfAnchored);
        }
    }
}
