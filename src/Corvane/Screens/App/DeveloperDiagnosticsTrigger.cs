using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.App;

/// <summary>Opens the diagnostics for whoever presses a thing that is no button often enough.</summary>
public sealed class DeveloperDiagnosticsTrigger : Component, IPointerClickHandler
{
    private readonly int m_tapsToTrigger = 7;
    private int m_tapCount;

    public void OnPointerClick(PointerEventData eventData) => DetectTap();

    public void DetectTap()
    {
        if (++m_tapCount >= m_tapsToTrigger)
        {
            m_tapCount = 0;
            OverlaySystem.Instance.ShowPage(OverlayPageIdentifier.developer_diagnostics);
        }
    }
}
