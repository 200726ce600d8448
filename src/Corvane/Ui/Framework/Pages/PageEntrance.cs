namespace Corvane.Ui.Framework;

/// <summary>Lets the parts of a page slide in, each from the edge at which it hangs, a little after the one before.</summary>
internal sealed class PageEntrance
{
    private const float Way = 48;
    private const float Seconds = 0.24f;
    private const float Delay = 0.04f;
    private const int LastStep = 3;

    private readonly List<(RectTransform Element, Vector2 Place, Vector2 From)> m_parts = [];

    public PageEntrance(Transform page)
    {
        foreach (Transform child in page.Children)
        {
            if (child is RectTransform element && element.GetComponent<AspectFitter>() is null && element.AnchorMax - element.AnchorMin != Vector2.One)
            {
                m_parts.Add((element, element.AnchoredPosition, EdgeOf((element.AnchorMin + element.AnchorMax) / 2) * Way));
            }
        }
    }

    public static float Duration => Seconds + (LastStep * Delay);

    /// <summary>Puts all parts where they are after some time.</summary>
    public void Show(float time)
    {
        for (int i = 0; i < m_parts.Count; i++)
        {
            (RectTransform element, Vector2 place, Vector2 from) = m_parts[i];
            element.AnchoredPosition = place + (from * (1 - EaseUtilities.OutCubic(Maths.Clamp01((time - (Math.Min(i, LastStep) * Delay)) / Seconds))));
        }
    }

    private static Vector2 EdgeOf(Vector2 anchor) => anchor.X switch
    {
        0 => -Vector2.UnitX,
        1 => Vector2.UnitX,
        _ => anchor.Y == 1 ? Vector2.UnitY : -Vector2.UnitY,
    };
}
