namespace Corvane.Ui.Testers;

/// <summary>An entry of the list that a <see cref="ScrollRectFocusTester"/> fills.</summary>
public sealed class DynamicScrollTestContentItem : Component
{
    private readonly Image? m_image;
    private readonly Text? m_text;

    public void SetUp(string text, Colour colour)
    {
        m_image.OrNull()?.Colour = colour;
        m_text.OrNull()?.Content = text;
    }
}
