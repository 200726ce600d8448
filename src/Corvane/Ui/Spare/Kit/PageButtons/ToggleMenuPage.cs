using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Ui.Kit;

/// <summary>Opens a menu page; while that is shown, the same leads back from it.</summary>
public sealed class ToggleMenuPage : Component
{
    private readonly MenuPageIdentifier m_pageToOpen;
    private readonly bool m_replaceCurrent;

    /// <summary>Where the way back leads when there is no page before.</summary>
    private readonly MenuPageIdentifier m_defaultPreviousPage;

    public void OpenPage()
    {
        MenuSystem menus = MenuSystem.Instance;
        if (m_pageToOpen == 0)
        {
            return;
        }
        if (menus.CurrentPageID != (int)m_pageToOpen)
        {
            menus.MoveToPage(m_pageToOpen, replaceCurrent: m_replaceCurrent);
        }
        else if (menus.CanMoveBack)
        {
            menus.CurrentPage!.GoBack();
        }
        else
        {
            menus.MoveToPage(m_defaultPreviousPage == 0 ? MenuPageIdentifier.home_page : m_defaultPreviousPage, replaceCurrent: m_defaultPreviousPage != 0);
        }
    }
}
