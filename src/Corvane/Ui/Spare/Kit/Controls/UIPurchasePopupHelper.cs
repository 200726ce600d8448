namespace Corvane.Ui.Kit;

/// <summary>Says one thing about something new, and another about what the player has had before.</summary>
public sealed class UIPurchasePopupHelper : Component
{
    private readonly SceneObject[] m_purchaseText = [];
    private readonly SceneObject[] m_restoreText = [];

    public void OnShow(bool isRestored)
    {
        ZKRUIUtils.SetActive(m_purchaseText, !isRestored);
        ZKRUIUtils.SetActive(m_restoreText, isRestored);
    }
}
