using Tarvo.Enums;

namespace Corvane.Ui.Framework;

/// <summary>Shows and hides an overlay when the scene says so.</summary>
public sealed class ToggleOverlayPage : Component
{
    private readonly OverlayPageIdentifier m_pageToOpenAndClose;

    public void OpenPage() => OverlaySystem.Instance.ShowPage(m_pageToOpenAndClose);

    public void ClosePage() => OverlaySystem.Instance.HidePage(m_pageToOpenAndClose);

    public void Action_TogglePage()
    {
        if (OverlaySystem.Instance.IsOpen(m_pageToOpenAndClose))
        {
            ClosePage();
        }
        else
        {
            OpenPage();
        }
    }
}
