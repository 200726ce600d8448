namespace Corvane.Ui.Kit;

/// <summary>Uncovers a filling that does not move, from one of its sides on.</summary>
public sealed class ProgressBarRectMaskFill : Component
{
    private readonly Direction m_fillDirection;

    public enum Direction { LeftToRight, RightToLeft, TopToBottom, BottomToTop }

    /// <summary>The share that is uncovered.</summary>
    public float FillAmount
    {
        get;
        set
        {
            field = Maths.Clamp01(value);
            SetFillSize();
        }
    }

    private bool IsUpright => m_fillDirection is Direction.TopToBottom or Direction.BottomToTop;

    private bool BeginsAtHighEnd => m_fillDirection is Direction.RightToLeft or Direction.TopToBottom;

    protected override void Awake()
    {
        PinContent();
        SetFillSize();
    }

    /// <summary>Holds what is in the mask at the side where the filling begins, in its own size.</summary>
    private void PinContent()
    {
        int axis = IsUpright ? 1 : 0;
        foreach (Transform child in Transform.Children)
        {
            var element = (RectTransform)child;
            (Vector2 size, Vector2 min, Vector2 max, Vector2 pivot) = (element.Rect.Size, element.AnchorMin, element.AnchorMax, element.Pivot);
            min[axis] = max[axis] = pivot[axis] = BeginsAtHighEnd ? 1 : 0;
            (element.AnchorMin, element.AnchorMax, element.Pivot) = (min, max, pivot);
            element.SetSize(size);
            Vector2 place = element.AnchoredPosition;
            place[axis] = 0;
            element.AnchoredPosition = place;
        }
    }

    private void SetFillSize()
    {
        var mask = (RectTransform)Transform;
        int axis = IsUpright ? 1 : 0;
        (Vector2 min, Vector2 max) = (mask.AnchorMin, mask.AnchorMax);
        if (BeginsAtHighEnd)
        {
            min[axis] = 1 - FillAmount;
        }
        else
        {
            max[axis] = FillAmount;
        }
        (mask.AnchorMin, mask.AnchorMax) = (min, max);
    }
}
