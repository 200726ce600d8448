using Tarvo.Enums;

namespace Corvane.Ui.Framework;

/// <summary>Opens a page of the menus when the scene says so, behind a cover if that is wanted.</summary>
public sealed class OpenMenuPage : Component
{
    private readonly MenuPageIdentifier m_pageToOpen;
    private readonly bool m_replaceCurrent;
    private readonly bool m_useTransition;
    private readonly FullScreenTransitionType m_transitionType;

    public void OpenPage()
    {
        if (m_pageToOpen != 0 && !(m_useTransition && FullScreenTransitionManager.Instance.OrNull()?.StartTransition(m_transitionType, midpointCallback: MoveToPage) == true))
        {
            MoveToPage();
        }
    }

    private void MoveToPage() => MenuSystem.Instance.MoveToPage(m_pageToOpen, replaceCurrent: m_replaceCurrent);
}
