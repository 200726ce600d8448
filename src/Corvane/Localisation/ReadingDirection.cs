using System.Globalization;

namespace Corvane.Localisation;

/// <summary>Turns a page round in languages that are read from right to left. Pages open anew when the language changes.</summary>
public sealed class ReadingDirection : Component
{
    protected override void Awake() => ((RectTransform)Transform).Mirror(CultureInfo.CurrentCulture.TextInfo.IsRightToLeft);
}
