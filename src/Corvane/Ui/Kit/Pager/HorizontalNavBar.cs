namespace Corvane.Ui.Kit;

/// <summary>A button or pip for each page in a row; the one of the page that is shown is wider.</summary>
public sealed class HorizontalNavBar : Component
{
    private readonly List<NavBarButton> m_navBarButtons = [];
    private readonly float m_selectedButtonWidth = 44;

    /// <summary>How wide the others are; 0 lets them share what the selected one leaves of the bar.</summary>
    private readonly float m_deselectedButtonWidth;
    private readonly float m_transitionTime = 0.15f;
    private int m_desiredIndex = -1;
    private Routine? m_change;

    /// <summary>The player wants the page with this number.</summary>
    public event Action<int>? OnPressed;

    /// <summary>Shows as many as there are pages, by copying the first one.</summary>
    public void SetCount(int count)
    {
        for (int i = m_navBarButtons.Count; i < count; i++)
        {
            m_navBarButtons.Add(Instantiate(m_navBarButtons[0], m_navBarButtons[0].Transform.Parent));
            m_navBarButtons[i].SetSelected(false);
        }
        for (int i = 0; i < m_navBarButtons.Count; i++)
        {
            m_navBarButtons[i].SceneObject.SetActive(i < count);
        }
        Show(1, -1);
    }

    public void SetNavBarSelection(int index)
    {
        if (index == m_desiredIndex)
        {
            return;
        }
        int before = m_desiredIndex;
        m_desiredIndex = index;
        for (int i = 0; i < m_navBarButtons.Count; i++)
        {
            m_navBarButtons[i].SetSelected(i == index);
        }
        StopRoutine(m_change);
        if (before < 0 || !SceneObject.ActiveInHierarchy)
        {
            Show(1, before);
            return;
        }
        m_change = StartRoutine(CurveSteps.Glide(m_transitionTime, share => Show(EaseUtilities.OutCubic(share), before)));
    }

    internal void Press(NavBarButton button) => OnPressed?.Invoke(m_navBarButtons.IndexOf(button));

    private float SharedWidth()
    {
        int others = Math.Max(1, m_navBarButtons.Count(static button => button.SceneObject.ActiveSelf) - 1);
        float spacing = GetComponent<HorizontalLayout>()?.Spacing ?? 0;
        return (((RectTransform)Transform).Rect.Width - m_selectedButtonWidth - (others * spacing)) / others;
    }

    private void Show(float share, int before)
    {
        float deselected = m_deselectedButtonWidth > 0 ? m_deselectedButtonWidth : SharedWidth();
        for (int i = 0; i < m_navBarButtons.Count; i++)
        {
            float grown = i == m_desiredIndex ? share : i == before ? 1 - share : 0;
            m_navBarButtons[i].Width = float.Lerp(deselected, m_selectedButtonWidth, grown);
        }
    }
}
