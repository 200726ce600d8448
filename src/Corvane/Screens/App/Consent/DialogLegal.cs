using Corvane.Localisation;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.App;

/// <summary>Lets the player read the terms of use and the privacy policy that the game ships with.</summary>
public sealed class DialogLegal : GuiPageContent<DialogLegalParameters>
{
    private LegalDocumentType m_type;

    public Bindable<string> Title { get; } = new();

    public Bindable<string> Document { get; } = new();

    /// <summary>The name of the document that is not shown.</summary>
    public Bindable<string> OtherTitle { get; } = new();

    private LegalDocumentType Other => m_type == LegalDocumentType.TermsOfUse ? LegalDocumentType.PrivacyPolicy : LegalDocumentType.TermsOfUse;

    public void Action_ShowOther() => Show(Other);

    protected override void OnShow(DialogLegalParameters parameters) => Show(parameters.Document);

    private static string NameOf(LegalDocumentType type) => StringTable.GetString(type == LegalDocumentType.TermsOfUse ? "LABEL_TERMS_OF_USE" : "LABEL_PRIVACY_POLICY");

    /// <summary>The document in the player's language, else the English one.</summary>
    private static string Read(string document)
    {
        string own = FileOf(Language.GetLanguage());
        return File.ReadAllText(File.Exists(own) ? own : FileOf(Languages.EnglishUS)).TrimEnd();

        string FileOf(Languages language) => Path.Combine(Paths.Shipped, "legal", $"{document}.{language.GetString()}.txt");
    }

    private void Show(LegalDocumentType type)
    {
        m_type = type;
        (Title.Value, OtherTitle.Value) = (NameOf(type), NameOf(Other));
        Document.Value = Read(type == LegalDocumentType.TermsOfUse ? "terms_of_use" : "privacy_policy");
    }
}
