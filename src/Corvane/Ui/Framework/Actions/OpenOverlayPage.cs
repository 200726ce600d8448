using Tarvo.Enums;

namespace Corvane.Ui.Framework;

/// <summary>Shows an overlay when the scene says so.</summary>
public sealed class OpenOverlayPage : Component
{
    private readonly OverlayPageIdentifier m_pageToOpen;

    public void OpenPage()
    {
        if (m_pageToOpen != 0)
        {
            OverlaySystem.Instance.ShowPage(m_pageToOpen, GuiPageParameterComponent.On(this));
        }
    }
}
