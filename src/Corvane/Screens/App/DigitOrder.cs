using System.Globalization;

namespace Corvane.Screens.App;

/// <summary>Numbers run from left to right in every language: what hangs at the left edge of this object stands there on a page that is turned round, too.</summary>
public sealed class DigitOrder : Component
{
    protected override void Awake()
    {
        if (!CultureInfo.CurrentCulture.TextInfo.IsRightToLeft)
        {
            return;
        }
        float width = ((RectTransform)Transform).Rect.Width;
        foreach (Transform child in Transform.Children)
        {
            var element = (RectTransform)child;
            Vector2 place = element.AnchoredPosition;
            element.AnchoredPosition = place with { X = width - element.Rect.Width - place.X };
        }
    }
}
