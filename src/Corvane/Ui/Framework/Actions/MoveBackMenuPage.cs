using Tarvo.Enums;

namespace Corvane.Ui.Framework;

/// <summary>Leads back to the page before; from the first one to another page, if the scene names one.</summary>
public sealed class MoveBackMenuPage : Component
{
    private readonly MenuPageIdentifier m_defaultPage;

    public void OpenPage()
    {
        if (MenuSystem.Instance.CanMoveBack)
        {
            MenuSystem.Instance.CurrentPage.OrNull()?.GoBack();
        }
        else if (m_defaultPage != 0)
        {
            MenuSystem.Instance.MoveToPage(m_defaultPage, replaceCurrent: true);
        }
    }
}
