using Tarvo.Enums;

namespace Corvane.Ui.Framework;

/// <summary>Turns to a page of the hub that is shown when the scene says so.</summary>
public sealed class MoveToSubPage : Component
{
    private readonly SubPageIdentifier m_pageToOpen;

    public void OpenSubPage()
    {
        if (m_pageToOpen != 0)
        {
            HubPageManager.Instance.OrNull()?.ActiveHubPage.OrNull()?.MoveToSubPage(m_pageToOpen);
        }
    }
}
