using Corvane.Ui.Lists;

namespace Corvane.Ui.Testers;

/// <summary>Lets the number keys try what a <see cref="QXScrollRectSelection"/> can do: three entries, both ends at once and gently, a window back and on.</summary>
public sealed class ScrollListSelectionTestScript : Component
{
    private readonly (KeyCode Key, Action Do)[] m_keys;
    private readonly QXScrollRectSelection m_scrollRectSelection = null!;
    private readonly RectTransform m_selection1 = null!;
    private readonly RectTransform m_selection2 = null!;
    private readonly RectTransform m_selection3 = null!;

    public ScrollListSelectionTestScript() => m_keys =
    [
        (KeyCode.Digit1, () => m_scrollRectSelection.Select(m_selection1)),
        (KeyCode.Digit2, () => m_scrollRectSelection.Select(m_selection2)),
        (KeyCode.Digit3, () => m_scrollRectSelection.Select(m_selection3)),
        (KeyCode.Digit4, () => m_scrollRectSelection.ScrollToStart(instant: true)),
        (KeyCode.Digit5, () => m_scrollRectSelection.ScrollToStart()),
        (KeyCode.Digit6, () => m_scrollRectSelection.ScrollToEnd(instant: true)),
        (KeyCode.Digit7, () => m_scrollRectSelection.ScrollToEnd()),
        (KeyCode.Digit8, () => m_scrollRectSelection.Action_PreviousPage()),
        (KeyCode.Digit9, () => m_scrollRectSelection.Action_NextPage()),
    ];

    protected override void Update()
    {
        foreach ((KeyCode key, Action act) in m_keys)
        {
            if (Engine.Input.GetKeyDown(key))
            {
                act();
            }
        }
    }
}
