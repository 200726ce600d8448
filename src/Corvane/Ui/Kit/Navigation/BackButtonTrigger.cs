using Corvane.Ui.Framework;

namespace Corvane.Ui.Kit;

/// <summary>Names the buttons that stand for the way back while they are shown, such as the one that closes a part of a page.</summary>
public sealed class BackButtonTrigger : Component
{
    private readonly QXButton[] m_buttonsToTrigger = [];
    private readonly bool m_isToldToPlayer = true;

    /// <summary>Whether the player is to read that there is a way back; some only hurry what goes on by itself.</summary>
    public bool IsToldToPlayer => m_isToldToPlayer;

    /// <summary>Whether one of its buttons can be pressed; those under a dialog cannot.</summary>
    public bool IsInteractable() => FindButton() != null;

    /// <summary>Presses the first button that can be pressed, and tells whether there was one; it may refuse a press that comes too soon.</summary>
    internal bool Process()
    {
        QXButton? button = FindButton();
        button.OrNull()?.Press();
        return button != null;
    }

    protected override void OnEnable() => BackButtonManager.Instance.OrNull()?.Register(this);

    protected override void OnDisable() => BackButtonManager.Instance.OrNull()?.Unregister(this);

    private QXButton? FindButton()
    {
        bool isCovered = !DialogSystem.Instance.Empty && GetComponentInParent<GuiPage>() is not DialogPage;
        return isCovered ? null : Array.Find(m_buttonsToTrigger, static button => button is { IsActiveAndEnabled: true, IsInteractable: true });
    }
}
