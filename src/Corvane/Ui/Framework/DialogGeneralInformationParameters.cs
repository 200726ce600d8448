namespace Corvane.Ui.Framework;

/// <summary>A message or a question for the player, in the player's language. A button is shown when it has a label or something to do.</summary>
public sealed class DialogGeneralInformationParameters : GuiPageParameters
{
    public string? m_title;
    public string? m_informationLabel;

    /// <summary>The question itself, under the text.</summary>
    public string? m_confirmationLabel;
    public string? m_positiveButtonLabel;
    public string? m_negativeButtonLabel;
    public string? m_errorCode;
    public Action? m_confirmationCallback;
    public Action? m_declineCallback;

    /// <summary>Whether the player may leave without an answer.</summary>
    public bool m_closeButtonEnabled = true;

    /// <summary>Cross and Back are no answer, for questions whose negative answer begins something, too.</summary>
    public bool m_closesWithoutAnswer;

    /// <summary>Whether keys begin at the negative button, so that a press too many does no harm.</summary>
    public bool m_startsAtNegativeButton;
}
