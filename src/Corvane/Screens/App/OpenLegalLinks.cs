using Corvane.Screens.Flow;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.App;

/// <summary>Opens the legal documents that a text names.</summary>
public sealed class OpenLegalLinks : UILinkHandler
{
    private const string TermsOfUseLinkID = "tou";
    private const string PrivacyPolicyLinkID = "pp";

    protected override void ProcessLink(string link)
    {
        if (link.Equals(TermsOfUseLinkID, StringComparison.OrdinalIgnoreCase))
        {
            LegalPlugin.OpenDocument(LegalDocumentType.TermsOfUse);
        }
        else if (link.Equals(PrivacyPolicyLinkID, StringComparison.OrdinalIgnoreCase))
        {
            LegalPlugin.OpenDocument(LegalDocumentType.PrivacyPolicy);
        }
    }
}
