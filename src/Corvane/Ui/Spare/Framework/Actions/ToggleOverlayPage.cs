using Tarvo.Enums;

namespace Corvane.Ui.Framework;

/// <summary>Shows an overlay when the scene says so, and hides it the next time.</summary>
public sealed class ToggleOverlayPage : Component
{
    private readonly OverlayPageIdentifier m_pageToOpenAndClose;

    public void Action_TogglePage()
    {
        if (OverlaySystem.Instance.IsOpen(m_pageToOpenAndClose))
        {
            OverlaySystem.Instance.HidePage(m_pageToOpenAndClose);
        }
        else
        {
            OverlaySystem.Instance.ShowPage(m_pageToOpenAndClose);
        }
    }
}
