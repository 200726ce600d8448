using Corvane.Backend.Requests;
using Corvane.Ui.Framework;

namespace Corvane.Ui.Kit;

/// <summary>A button for what a server does: without one it is switched off, and can say why when it is pressed.</summary>
public sealed class QXButton_Legacy : QXButton
{
    private readonly bool m_requiresServerConnection;
    private bool m_isSwitchedOff;

    /// <summary>Comes in place of a press while there is no server.</summary>
    public EngineEvent OnOfflineClick { get; } = new();

    private bool IsCutOff => m_requiresServerConnection && RESTClient.IsOffline;

    public override bool Press()
    {
        bool isAccepted = base.Press();
        if (!isAccepted && IsCutOff && IsActiveAndEnabled && GroupsAllowInteraction)
        {
            OnOfflineClick.Invoke();
        }
        return isAccepted;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        if (IsCutOff ? Interactable : m_isSwitchedOff)                      // what others have switched off stays so
        {
            (m_isSwitchedOff, Interactable) = (IsCutOff, !IsCutOff);
        }
    }
}
