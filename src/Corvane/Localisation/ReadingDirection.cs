using System.Globalization;

namespace Corvane.Localisation;

/// <summary>Turns a page round while the game speaks a language that is read from right to left.</summary>
public sealed class ReadingDirection : Component
{
    /// <summary>The place in a stage behind a page for which the page is turned round, too.</summary>
    public static Vector3 Turn(Vector3 place) => CultureInfo.CurrentCulture.TextInfo.IsRightToLeft ? place with { X = -place.X } : place;

    protected override void Awake()
    {
        StringTable.StringsTableHandlers += Refresh;
        Refresh();
    }

    protected override void OnDestroy() => StringTable.StringsTableHandlers -= Refresh;

    /// <summary>A canvas fills the window whichever way one reads: what is on it is turned round.</summary>
    private void Refresh()
    {
        bool isRightToLeft = CultureInfo.CurrentCulture.TextInfo.IsRightToLeft;
        if (GetComponent<Canvas>() == null)
        {
            ((RectTransform)Transform).Mirror(isRightToLeft);
            return;
        }
        foreach (Transform element in Transform.Children)
        {
            ((RectTransform)element).Mirror(isRightToLeft);
        }
    }
}
