namespace Corvane.Ui.Kit;

/// <summary>Moves a list so that one of its entries is seen, or stands in the middle, until the player moves it.</summary>
public sealed class UIScrollRectFocus : Component
{
    private readonly float m_lerpSpeed = 5;
    private readonly bool m_vertical;
    private readonly Mode m_mode = Mode.ContainSelected;
    private RectTransform? m_selected;
    private float m_placed;

    public enum Mode { CentreSelected, ContainSelected }

    private int Axis => m_vertical ? 1 : 0;

    private ScrollRect List => GetComponent<ScrollRect>()!;

    /// <param name="item">The entry, or null to let the list be.</param>
    /// <param name="instant">Jumps there; otherwise the list glides.</param>
    public void SetSelectedItem(RectTransform? item, bool instant)
    {
        (m_selected, m_placed) = (item, List.NormalizedPosition[Axis]);
        if (instant)
        {
            Move(1);
        }
    }

    protected override void Update()
    {
        if (Math.Abs(List.NormalizedPosition[Axis] - m_placed) > 0.001f)
        {
            m_selected = null;                                              // the player has taken over
        }
        Move(Math.Min(1, m_lerpSpeed * Time.UnscaledDelta));
    }

    private void Move(float share)
    {
        float window = List.Viewport.Rect.Size[Axis], way = List.Content.Rect.Size[Axis] - window, seenFrom = way * List.NormalizedPosition[Axis];
        if (m_selected.OrNull() is not { } item || way <= 0)
        {
            return;
        }
        float middle = Middle(item), half = item.Rect.Size[Axis] / 2;
        float goal = m_mode == Mode.CentreSelected ? middle - (window / 2) : Math.Clamp(seenFrom, middle + half - window, Math.Max(middle - half, middle + half - window));
        Vector2 position = List.NormalizedPosition;
        position[Axis] = float.Lerp(position[Axis], Maths.Clamp01(goal / way), share);
        if (position != List.NormalizedPosition)
        {
            List.NormalizedPosition = position;
        }
        m_placed = List.NormalizedPosition[Axis];
    }

    /// <summary>How far the entry's middle is from the end at which the list's position is 0.</summary>
    private float Middle(RectTransform item)
    {
        RectTransform content = List.Content;
        Vector3 inContent = content.InverseTransformPoint(item.TransformPoint(new Vector3(item.Rect.Centre, 0)));
        Vector2 fromLow = new Vector2(inContent.X, inContent.Y) - content.Rect.Min;
        return !m_vertical && content.IsMirrored ? content.Rect.Width - fromLow.X : fromLow[Axis];
    }
}
