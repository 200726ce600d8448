namespace Corvane.Ui.Kit;

/// <summary>A bar of which a share is full. What a change adds shows behind it, in a paler colour.</summary>
public sealed class FillBar : Component
{
    /// <summary>Less than this would not show the point of the filling.</summary>
    private const float Least = 0.06f;

    private readonly RectTransform? m_fill;
    private readonly RectTransform? m_changeFill;

    /// <summary>What is full, from 0 to 1.</summary>
    public float Share
    {
        get;
        set => Show(m_fill, field = value);
    }

    /// <summary>What will be full with the change, from 0 to 1.</summary>
    public float Change
    {
        get;
        set => Show(m_changeFill, field = value);
    }

    protected override void OnEnable()
    {
        Show(m_fill, Share);
        Show(m_changeFill, Change);
    }

    private static void Show(RectTransform? fill, float share)
    {
        if (fill.OrNull() is { } bar)
        {
            bar.SceneObject.SetActive(share > 0);
            bar.AnchorMax = new Vector2(Math.Clamp(share, Least, 1), 1);
        }
    }
}
