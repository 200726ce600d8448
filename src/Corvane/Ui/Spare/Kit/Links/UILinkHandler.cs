namespace Corvane.Ui.Kit;

/// <summary>Hears presses on the links of the text on its object.</summary>
public abstract class UILinkHandler : Component, IPointerClickHandler
{
    public void OnPointerClick(PointerEventData eventData)
    {
        if (GetComponent<Text>() is { } text && text.LinkAt(text.RectTransform.FromScreen(eventData.PressPosition)) is { } link)
        {
            ProcessLink(link);
        }
    }

    /// <param name="link">What the text says that the link leads to.</param>
    protected abstract void ProcessLink(string link);
}
