using Corvane.Screens.Flow;
using Corvane.Ui.Framework;

namespace Corvane.Screens.App;

/// <summary>Asks the player to agree to the terms of use and the privacy policy, and shows both. An answer counts once.</summary>
public sealed class ConsentDialog : GuiPageContent<ConsentDialogParameters>
{
    private const string TermsOfUseHyperlinkId = "tou";

    private ConsentDialogParameters? m_parameters;

    public Bindable<bool> CanRefuse { get; } = new();

    public void Action_OnConfirmPressed() => Answer(m_parameters?.OnConsentGiven);

    public void Action_OnDeclinePressed() => Answer(m_parameters?.OnConsentNotGiven);

    /// <summary>Going back is saying no.</summary>
    public override void OnBack() => Action_OnDeclinePressed();

    public void Action_OnTermsOfUse() => Open(LegalDocumentType.TermsOfUse);

    public void Action_PrivacyPolicy() => Open(LegalDocumentType.PrivacyPolicy);

    /// <summary>A link in the text was pressed.</summary>
    public void OnHyperlinkPress(string link) => Open(link == TermsOfUseHyperlinkId ? LegalDocumentType.TermsOfUse : LegalDocumentType.PrivacyPolicy);

    protected override void OnShow(ConsentDialogParameters parameters)
    {
        m_parameters = parameters;
        CanRefuse.Value = parameters.OnConsentNotGiven is not null;
    }

    /// <summary>Whoever has read a document can answer there.</summary>
    private void Open(LegalDocumentType type) => LegalPlugin.OpenDocument(type, Action_OnConfirmPressed, CanRefuse ? Action_OnDeclinePressed : null);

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
