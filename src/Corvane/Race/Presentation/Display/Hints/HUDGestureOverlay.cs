using Corvane.Input.Settings;
using Corvane.Localisation;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>A hint over the race: a line of text, and a hand that points to the power-up button, at the edge that the player chose for it.</summary>
public sealed class HUDGestureOverlay : GuiPageContent<HUDGestureOverlayParameters>
{
    private const float SecondsToRead = 1;

    private readonly SceneObject m_powerupPointer = null!;
    private readonly SceneObject m_messageRoot = null!;
    private readonly Text m_messageText = null!;
    private readonly SceneObject m_messageHint = null!;

    protected override void OnShow(HUDGestureOverlayParameters parameters)
    {
        foreach (SceneObject part in (ReadOnlySpan<SceneObject>)[m_powerupPointer, m_messageRoot])
        {
            ((RectTransform)part.Transform).Mirror(SettingsManager.Instance is { GlimletControlsInverted: true });
        }
        m_powerupPointer.SetActive(parameters.ShowPowerupPointer);
        m_messageRoot.SetActive(parameters.MessageID != Strings.NONE);
        m_messageText.Content = StringTable.GetString(parameters.MessageID);
        m_messageHint.SetActive(false);
        if (parameters.ShowTapToContinue)
        {
            After(SecondsToRead, m_messageHint, static hint => hint.SetActive(true));
        }
    }
}
