namespace Corvane.Ui.Kit;

/// <summary>One button or pip of a <see cref="HorizontalNavBar"/>.</summary>
public sealed class NavBarButton : Component
{
    private readonly SceneObject? m_activeButtonObjects;
    private readonly SceneObject? m_defaultPanel;
    private readonly QXSlideAnimator? m_iconSlideAnim;
    private readonly QXScaleChanger? m_iconScaleAnim;
    private readonly Selectable? m_button;
    private readonly LayoutElement m_layoutElement = null!;

    public Bindable<bool> Selected { get; } = new();

    public float Width
    {
        get => m_layoutElement.PreferredWidth;
        set
        {
            m_layoutElement.PreferredWidth = value;
            LayoutPass.Mark((RectTransform)Transform);
        }
    }

    public void Action_Press() => GetComponentInParent<HorizontalNavBar>()!.Press(this);

    /// <summary>The button of the page that is shown cannot be pressed.</summary>
    public void SetSelected(bool selected)
    {
        m_activeButtonObjects.OrNull()?.SetActive(selected);
        m_defaultPanel.OrNull()?.SetActive(!selected);
        if (m_button.OrNull() is { } button)
        {
            button.Enabled = !selected;
        }
        if (selected != Selected.Value)
        {
            Selected.Value = selected;
            if (selected)
            {
                m_iconSlideAnim.OrNull()?.SlideOn();
                m_iconScaleAnim.OrNull()?.Scale();
            }
            else
            {
                m_iconSlideAnim.OrNull()?.SlideOff();
                m_iconScaleAnim.OrNull()?.UnScale();
            }
        }
    }
}
