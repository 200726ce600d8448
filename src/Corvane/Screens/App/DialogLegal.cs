using Corvane.Localisation;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.App;

/// <summary>Lets the player read the terms of use and the privacy policy that the game ships with.</summary>
public sealed class DialogLegal : GuiPageContent<DialogLegalParameters>
{
    private readonly TabView m_tabs = null!;

    public Bindable<string> TermsOfUse { get; } = new();

    public Bindable<string> PrivacyPolicy { get; } = new();

    public void TabToTOU() => m_tabs.Select((int)LegalDocumentType.TermsOfUse);

    public void TabToPP() => m_tabs.Select((int)LegalDocumentType.PrivacyPolicy);

    protected override void OnShow(DialogLegalParameters parameters)
    {
        TermsOfUse.Value = Read("terms_of_use");
        PrivacyPolicy.Value = Read("privacy_policy");
        m_tabs.Select((int)parameters.Document);
    }

    /// <summary>The document in the player's language, else the English one.</summary>
    private static string Read(string document)
    {
        string Path(Languages language) => System.IO.Path.Combine(Paths.Shipped, "legal", $"{document}.{language.GetString()}.txt");
        string own = Path(Language.GetLanguage());
        return File.ReadAllText(File.Exists(own) ? own : Path(Languages.EnglishUS));
    }
}
