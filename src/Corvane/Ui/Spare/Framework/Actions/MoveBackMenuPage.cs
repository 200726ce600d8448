using Tarvo.Enums;

namespace Corvane.Ui.Framework;

/// <summary>Leads back to the page before; from the first one to another page, if the scene names one.</summary>
public sealed class MoveBackMenuPage : MenuPageNavigator
{
    private readonly MenuPageIdentifier m_defaultPage;

    protected override bool CanMove => MenuSystem.Instance.CanMoveBack || m_defaultPage != 0;

    protected override void MoveToPage()
    {
        if (MenuSystem.Instance.CanMoveBack)
        {
            MenuSystem.Instance.CurrentPage.OrNull()?.GoBack();
        }
        else
        {
            MenuSystem.Instance.MoveToPage(m_defaultPage, replaceCurrent: true);
        }
    }
}
