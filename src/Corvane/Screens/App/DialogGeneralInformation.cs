using Corvane.Ui.Framework;

namespace Corvane.Screens.App;

/// <summary>Shows a message or asks a question. An answer counts once, and closes the dialog before it has its effect.</summary>
public sealed class DialogGeneralInformation : GuiPageContent<DialogGeneralInformationParameters>
{
    /// <summary>The characters of which the panel shows no more without a scroll bar.</summary>
    private const int LongText = 447;

    /// <summary>So many characters take a line, or two in a script with wide ones.</summary>
    private const int Line = 56;

    /// <summary>In canvas units.</summary>
    private const float PanelHeightForLine = 380;
    private const float PanelHeightForShortText = 460;
    private const float PanelHeightForLongText = 860;

    private readonly QXButton m_negativeButton = null!;
    private DialogGeneralInformationParameters? m_properties;

    public Bindable<string?> Title { get; } = new();

    public Bindable<string?> Information { get; } = new();

    public Bindable<bool> HasLongText { get; } = new();

    /// <summary>A text that has to be scrolled, in place of the other one.</summary>
    public Bindable<string?> LongInformation { get; } = new();

    public Bindable<float> PanelHeight { get; } = new(PanelHeightForShortText);

    public Bindable<string?> Confirmation { get; } = new();

    public Bindable<string?> Error { get; } = new();

    public Bindable<string?> PositiveLabel { get; } = new();

    public Bindable<string?> NegativeLabel { get; } = new();

    public Bindable<bool> PositiveButtonActive { get; } = new();

    public Bindable<bool> NegativeButtonActive { get; } = new();

    public Bindable<bool> CloseButtonActive { get; } = new();

    protected internal override Selectable? FirstSelected => m_properties is { m_startsAtNegativeButton: true } ? m_negativeButton : base.FirstSelected;

    public void Confirm() => Answer(m_properties?.m_confirmationCallback);

    public void Decline() => Answer(m_properties?.m_declineCallback);

    /// <summary>Back answers like the negative button; without one, and without the cross, the player has to choose.</summary>
    public override void OnBack()
    {
        if (CloseButtonActive || NegativeButtonActive)
        {
            Answer(m_properties is { m_closesWithoutAnswer: true } ? null : m_properties?.m_declineCallback);
        }
    }

    /// <summary>A question that goes with everything else is asked again later.</summary>
    public override void OnHide(GuiPageParameters? parameters, UISystemClosureReason reason)
    {
        if (reason == UISystemClosureReason.AppRestartClose && m_properties is { } question)
        {
            Dialogs.TakeBack(question);
        }
        base.OnHide(parameters, reason);
    }

    protected override void OnShow(DialogGeneralInformationParameters parameters)
    {
        m_properties = parameters;
        (Title.Value, Confirmation.Value, Error.Value) = (parameters.m_title, parameters.m_confirmationLabel, parameters.m_errorCode);
        HasLongText.Value = parameters.m_informationLabel?.Length > LongText;
        Information.Value = HasLongText ? null : parameters.m_informationLabel;
        LongInformation.Value = HasLongText ? parameters.m_informationLabel : null;
        bool isLine = string.IsNullOrEmpty(parameters.m_confirmationLabel) && (parameters.m_informationLabel?.Length ?? 0) <= Line;
        PanelHeight.Value = HasLongText ? PanelHeightForLongText : isLine ? PanelHeightForLine : PanelHeightForShortText;
        (PositiveLabel.Value, NegativeLabel.Value) = (parameters.m_positiveButtonLabel, parameters.m_negativeButtonLabel);
        PositiveButtonActive.Value = parameters.m_confirmationCallback is not null || !string.IsNullOrEmpty(parameters.m_positiveButtonLabel);
        NegativeButtonActive.Value = parameters.m_declineCallback is not null || !string.IsNullOrEmpty(parameters.m_negativeButtonLabel);
        CloseButtonActive.Value = parameters.m_closeButtonEnabled;
    }

    private void Answer(Action? effect)
    {
        if (m_properties is not null)
        {
            m_properties = null;
            ParentPage.Close();
            effect?.Invoke();
        }
    }
}
