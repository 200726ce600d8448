/*
 * Hides the overlay named by m_pageToClose through OverlaySystem when clicked; with the value 0 a
 * click does nothing.
 */
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Ui.Kit;

/// <summary>Lets its button hide an overlay.</summary>
public sealed class CloseOverlayPageButtonHandler : ButtonHandler
{
    private readonly OverlayPageIdentifier m_pageToClose;

    protected override void OnClick()
    {
        if (m_pageToClose != 0)
        {
            OverlaySystem.Instance.HidePage(m_pageToClose);
        }
    }
}
