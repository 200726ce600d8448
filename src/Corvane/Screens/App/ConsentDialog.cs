using Corvane.Screens.Flow;
using Corvane.Ui.Framework;

namespace Corvane.Screens.App;

/// <summary>Asks the player to agree to the terms of use and the privacy policy, and shows both.</summary>
public sealed class ConsentDialog : GuiPageContent<ConsentDialogParameters>
{
    private ConsentDialogParameters? m_parameters;

    /// <summary>The answer is on its way: no other one can be given.</summary>
    public Bindable<bool> RequestInProgress { get; } = new();

    public Bindable<bool> CanAnswer { get; } = new();

    public Bindable<bool> CanRefuse { get; } = new();

    public void Action_OnConfirmPressed() => Answer(m_parameters?.OnConsentGiven);

    public void Action_OnDeclinePressed() => Answer(m_parameters?.OnConsentNotGiven);

    /// <summary>Going back is saying no.</summary>
    public override void OnBack() => Action_OnDeclinePressed();

    public void Action_OnTermsOfUse() => LegalPlugin.OpenDocument(LegalDocumentType.TermsOfUse);

    public void Action_PrivacyPolicy() => LegalPlugin.OpenDocument(LegalDocumentType.PrivacyPolicy);

    protected override void OnShow(ConsentDialogParameters parameters)
    {
        m_parameters = parameters;
        CanRefuse.Value = parameters.OnConsentNotGiven is not null;
        EnableButtons();
        LegalPlugin.OnConsentRequestFailed += EnableButtons;
        AtHide(() => LegalPlugin.OnConsentRequestFailed -= EnableButtons);
    }

    private void Answer(Action? effect)
    {
        if (CanAnswer && effect is not null)
        {
            (CanAnswer.Value, RequestInProgress.Value) = (false, true);
            effect();
        }
    }

    private void EnableButtons() => (CanAnswer.Value, RequestInProgress.Value) = (true, false);
}
