using System.Collections;

namespace Corvane.Ui.Lists;

/// <summary>Has a numbered entry come to the upper end of a list each second, as news do, while whoever reads further down stays where they are.</summary>
public sealed class GrowingList : Component
{
    private readonly QXScrollRectContentFocus m_focus = null!;
    private readonly string m_entryTemplate = "";
    private readonly int m_entriesAtFirst = 8;

    protected override void OnEnable() => StartRoutine(Grow());

    private IEnumerator Grow()
    {
        SceneObject template = Engine.Resources.Load<SceneObject>(m_entryTemplate)!;
        RectTransform? left = null;
        int number = 1;
        for (var wait = new WaitForRealSeconds(1); ; number++)
        {
            RectTransform entry = left.OrNull() ?? (RectTransform)Instantiate(template, null).Transform;
            entry.GetComponentInChildren<Text>(includeInactive: true)!.Content = number.ToString(System.Globalization.CultureInfo.InvariantCulture);
            left = m_focus.AddContentChildToStart(entry);
            if (number >= m_entriesAtFirst)
            {
                m_focus.EnableFocus(true);
                yield return wait;
            }
        }
    }
}
