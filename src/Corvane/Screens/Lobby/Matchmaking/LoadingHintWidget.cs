using Corvane.Meta.Platform;

namespace Corvane.Screens.Lobby;

/// <summary>Shows a piece of advice; the player can look through some more.</summary>
public sealed class LoadingHintWidget : Component
{
    private readonly Text m_hintText = null!;
    private readonly int m_count = 6;
    private IReadOnlyList<string> m_hints = [];
    private int m_currentPage;

    public void Action_ShowNextTip() => Show(m_currentPage + 1);

    public void Action_ShowPreviousTip() => Show(m_currentPage - 1 + m_hints.Count);

    protected override void OnEnable()
    {
        m_hints = LoadingHintManager.GetUniqueHints(m_count);
        Show(0);
    }

    private void Show(int page)
    {
        if (m_hints.Count > 0)
        {
            m_currentPage = page % m_hints.Count;
            m_hintText.Content = m_hints[m_currentPage];
        }
    }
}
