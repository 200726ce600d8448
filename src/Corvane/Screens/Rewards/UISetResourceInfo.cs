namespace Corvane.Screens.Rewards;

/// <summary>Repeats somewhere else what a view of a resource shows, as it is when this is switched on.</summary>
public sealed class UISetResourceInfo : Component
{
    private readonly ResourceView? m_resourceViewSource;
    private readonly Text? m_textTarget;
    private readonly Image? m_imageTarget;

    protected override void OnEnable()
    {
        if (m_resourceViewSource.OrNull() is not { } source)
        {
            return;
        }
        if (m_textTarget.OrNull() is { } text)
        {
            text.Content = source.ResourceAmountString.Value;
        }
        if (m_imageTarget.OrNull() is { } image)
        {
            image.Sprite = source.ResourceIcon.Value;
        }
    }
}
