using Tarvo.Enums;

namespace Corvane.Ui.Framework;

/// <summary>Shows an overlay for several who want it, until the last of them is done.</summary>
public sealed class OpenCloseOverlayPage : Component
{
    private readonly OverlayPageIdentifier m_pageToOpenAndClose;
    private int m_users;

    public void OpenPage()
    {
        if (m_pageToOpenAndClose != 0 && m_users++ == 0)
        {
            OverlaySystem.Instance.ShowPage(m_pageToOpenAndClose);
        }
    }

    public void ClosePage()
    {
        m_users = Math.Max(0, m_users - 1);
        if (m_pageToOpenAndClose != 0 && m_users == 0)
        {
            OverlaySystem.Instance.HidePage(m_pageToOpenAndClose);
        }
    }
}
