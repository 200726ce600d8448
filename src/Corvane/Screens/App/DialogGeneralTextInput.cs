using Corvane.Ui.Framework;

namespace Corvane.Screens.App;

/// <summary>Asks the player for a line of text.</summary>
public sealed class DialogGeneralTextInput : GuiPageContent<DialogGeneralTextInputParameters>
{
    private readonly TextInput m_inputField = null!;
    private DialogGeneralTextInputParameters m_properties = null!;

    public Bindable<string> Title { get; } = new("");

    public Bindable<string> Information { get; } = new("");

    public Bindable<string> PositiveLabel { get; } = new("");

    public Bindable<string> NegativeLabel { get; } = new("");

    public Bindable<bool> NegativeButtonActive { get; } = new();

    public Bindable<bool> CloseButtonActive { get; } = new();

    /// <summary>Hands over what was written. Nothing at all is no answer, unless the parameters have one for it.</summary>
    public void Action_Confirm()
    {
        string text = m_inputField.Value.Length == 0 && m_properties.UseDefaultTextOnConfirm ? m_properties.InformationLabel : m_inputField.Value;
        if (m_properties.CloseOnConfirm)
        {
            ParentPage.Close();
        }
        if (text.Length > 0)
        {
            m_properties.ConfirmationCallback?.Invoke(text);
        }
    }

    public void Action_Decline() => m_properties.DeclineCallback?.Invoke();

    protected override void OnShow(DialogGeneralTextInputParameters parameters)
    {
        m_properties = parameters;
        (Title.Value, Information.Value) = (parameters.Title, parameters.InformationLabel);
        (PositiveLabel.Value, NegativeLabel.Value) = (parameters.PositiveButtonLabel, parameters.NegativeButtonLabel);
        (NegativeButtonActive.Value, CloseButtonActive.Value) = (parameters.NegativeButtonLabel.Length > 0, parameters.CloseButtonEnabled);
        m_inputField.Value = "";
        m_inputField.MaxLength = parameters.CharacterLimit > 0 ? parameters.CharacterLimit : int.MaxValue;
        m_inputField.Accepts = parameters.ValidationFunc ?? (_ => true);
    }
}
