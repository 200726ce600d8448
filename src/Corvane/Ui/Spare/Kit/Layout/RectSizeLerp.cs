namespace Corvane.Ui.Kit;

/// <summary>Lets a bound number choose the size of an element between two others.</summary>
public sealed class RectSizeLerp : Component
{
    private readonly RectTransform? m_rectTransform;
    private readonly Vector2 m_startSizeDelta;
    private readonly Vector2 m_endSizeDelta;

    /// <summary>1 is the size at the start, 0 that at the end.</summary>
    public float LerpValue
    {
        get;
        set
        {
            field = Maths.Clamp01(value);
            (m_rectTransform.OrNull() ?? (RectTransform)Transform).SizeDelta = Vector2.Lerp(m_endSizeDelta, m_startSizeDelta, field);
        }
    }
}
