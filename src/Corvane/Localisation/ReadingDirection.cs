using System.Globalization;

namespace Corvane.Localisation;

/// <summary>Turns a page round in languages that are read from right to left. Pages open anew when the language changes.</summary>
public sealed class ReadingDirection : Component
{
    /// <summary>A canvas fills the window whichever way one reads: what is on it is turned round.</summary>
    protected override void Awake()
    {
        foreach (Transform element in GetComponent<Canvas>() == null ? [Transform] : Transform.Children.ToArray())
        {
            ((RectTransform)element).Mirror(CultureInfo.CurrentCulture.TextInfo.IsRightToLeft);
        }
    }
}
