namespace Corvane.Ui.Kit;

/// <summary>Holds what a page shows inside of the part of the screen that nothing covers, which is all of it here, and tells views about it.</summary>
public sealed class ZKContentFrameController : Component
{
    private readonly RectTransform? m_contentRoot;
    private readonly ViewSafeArea[] m_safeAreaViews = [];

    public void Apply()
    {
        if (m_contentRoot.OrNull() is { } content)
        {
            SetAnchors(content.AnchorMin, content.AnchorMax);
        }
    }

    public void SetAnchors(Vector2 anchorMin, Vector2 anchorMax)
    {
        RectTransform content = m_contentRoot!;
        (content.AnchorMin, content.AnchorMax) = (anchorMin, anchorMax);
        var frame = new ViewSafeAreaParameters(anchorMin * content.Rect.Size, anchorMax * content.Rect.Size, anchorMin, anchorMax);
        Array.ForEach(m_safeAreaViews, view => view.Refresh(frame));
    }

    protected override void Start() => Apply();
}
