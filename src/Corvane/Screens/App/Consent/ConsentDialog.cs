using Corvane.Screens.Flow;
using Corvane.Ui.Framework;

namespace Corvane.Screens.App;

/// <summary>Asks the player to agree to the terms of use and the privacy policy, and shows both. An answer counts once.</summary>
public sealed class ConsentDialog : GuiPageContent<ConsentDialogParameters>
{
    private ConsentDialogParameters? m_parameters;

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
    }

    private void Answer(Action? effect)
    {
        if (effect is not null)
        {
            m_parameters = null;
            ParentPage.Close();
            effect();
        }
    }
}
