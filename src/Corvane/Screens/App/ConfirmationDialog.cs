using Corvane.Localisation;
using Corvane.Ui.Framework;

namespace Corvane.Screens.App;

/// <summary>Asks whether something is to be done. An answer closes the dialog before it has its effect.</summary>
public sealed class ConfirmationDialog : GuiPageContent<ConfirmationDialogParameters>
{
    private ConfirmationDialogParameters? m_question;

    public Bindable<string> BodyText { get; } = new("");

    public Bindable<string> PositiveButtonText { get; } = new("");

    public Bindable<string> NegativeButtonText { get; } = new("");

    public Bindable<bool> PositiveButtonActive { get; } = new();

    public Bindable<bool> NegativeButtonActive { get; } = new();

    public Bindable<bool> CloseButtonActive { get; } = new();

    public void Action_Confirm() => Answer(m_question?.ConfirmCallback);

    public void Action_Decline() => Answer(m_question?.DeclineCallback);

    /// <summary>Without the cross the player has to choose.</summary>
    public override void OnBack()
    {
        if (CloseButtonActive || NegativeButtonActive)
        {
            Action_Decline();
        }
    }

    public override void OnHide(GuiPageParameters? parameters, UISystemClosureReason reason)
    {
        (parameters as ConfirmationDialogParameters)?.OnHide?.Invoke();
        base.OnHide(parameters, reason);
    }

    protected override void OnShow(ConfirmationDialogParameters parameters)
    {
        m_question = parameters;
        BodyText.Value = parameters.BodyText;
        (PositiveButtonActive.Value, PositiveButtonText.Value) = (parameters.ConfirmCallback is not null, LabelOr(parameters.PositiveButtonLabel, "LABEL_BUTTON_PROMPT_YES"));
        (NegativeButtonActive.Value, NegativeButtonText.Value) = (parameters.DeclineCallback is not null, LabelOr(parameters.NegativeButtonLabel, "LABEL_BUTTON_PROMPT_NO"));
        CloseButtonActive.Value = parameters.ShowCloseButton;
        parameters.OnShow?.Invoke();
    }

    private static string LabelOr(string label, string otherwise) => string.IsNullOrWhiteSpace(label) ? StringTable.GetString(otherwise) : label;

    private void Answer(Action? effect)
    {
        if (m_question is not null)
        {
            m_question = null;
            ParentPage.Close();
            effect?.Invoke();
        }
    }
}
