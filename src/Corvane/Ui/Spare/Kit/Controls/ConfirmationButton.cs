/*
 * Runs the bound event either straight away or by way of a dialog, depending on whether
 * confirmation is required. The dialog gets its texts by looking up the string keys held here at
 * the moment of the click.
 */
using Corvane.Localisation;
using Corvane.Ui.Framework;

namespace Corvane.Ui.Kit;

/// <summary>Asks before something is done that cannot be undone: a button calls <see cref="ConfirmClick"/>, and the scene binds the deed here.</summary>
public sealed class ConfirmationButton : Component
{
    private readonly bool m_confirmRequired = true;
    private readonly bool m_showCloseButton = true;
    private readonly string m_confirmationTitle = "TITLE_ARE_YOU_SURE";
    private readonly string m_confirmationInfo = "";
    private readonly string m_confirmationNegative = "BUTTON_NO";
    private readonly string m_confirmationPositive = "BUTTON_YES";
    private readonly EngineEvent m_onConfirmed = new();

    public void ConfirmClick()
    {
        if (!m_confirmRequired)
        {
            // Without the need to confirm, the deed happens within the click itself, and the
            // return keeps the dialog from opening as well.
            m_onConfirmed.Invoke();
            return;
        }
        // The event is only handed over here as the callback, so ConfirmClick itself does not
        // invoke it on this path.
        Dialogs.Ask(new DialogGeneralInformationParameters
        {
            m_title = StringTable.GetString(m_confirmationTitle),
            m_informationLabel = StringTable.GetString(m_confirmationInfo),
            m_negativeButtonLabel = StringTable.GetString(m_confirmationNegative),
            m_positiveButtonLabel = StringTable.GetString(m_confirmationPositive),
            m_confirmationCallback = m_onConfirmed.Invoke,
            m_closeButtonEnabled = m_showCloseButton,
        });
    }
}
