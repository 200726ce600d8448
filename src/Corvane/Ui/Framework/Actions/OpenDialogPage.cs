using Tarvo.Enums;

namespace Corvane.Ui.Framework;

/// <summary>Opens a dialog when the scene says so: now, after the one that is open, or after all that wait.</summary>
public sealed class OpenDialogPage : Component
{
    private readonly DialogPageIdentifier m_pageToOpen;
    private readonly OpeningBehaviour m_openingBehaviour;

    public enum OpeningBehaviour { Immediate, Enqueue, EnqueueAfterCurrent }

    public void OpenPage()
    {
        if (m_pageToOpen == 0)
        {
            return;
        }
        GuiPageParameters? parameters = GuiPageParameterComponent.On(this);
        switch (m_openingBehaviour)
        {
            case OpeningBehaviour.Enqueue:
                DialogSystem.Instance.EnqueuePage(m_pageToOpen, parameters);
                break;
            case OpeningBehaviour.EnqueueAfterCurrent:
                DialogSystem.Instance.EnqueuePageAfterCurrent(m_pageToOpen, parameters);
                break;
            default:
                DialogSystem.Instance.ShowPage(m_pageToOpen, parameters);
                break;
        }
    }
}
