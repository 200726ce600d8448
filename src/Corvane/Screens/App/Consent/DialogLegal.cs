using Corvane.Localisation;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.App;

/// <summary>Lets the player read the terms of use and the privacy policy that the game ships with, and answer if somebody waits for that.</summary>
public sealed class DialogLegal : GuiPageContent<DialogLegalParameters>
{
    private readonly TabView m_tabs = null!;
    private Action? m_confirmCallback;
    private Action? m_declineCallback;

    public Bindable<string> TermsOfUse { get; } = new();

    public Bindable<string> PrivacyPolicy { get; } = new();

    /// <summary>Whether somebody waits for an answer.</summary>
    public Bindable<bool> CanAnswer { get; } = new();

    public void Confirm() => Answer(m_confirmCallback);

    public void Decline() => Answer(m_declineCallback);

    protected override void OnShow(DialogLegalParameters parameters)
    {
        (m_confirmCallback, m_declineCallback) = (parameters.OnConfirm, parameters.OnDecline);
        CanAnswer.Value = m_confirmCallback is not null && m_declineCallback is not null;
        (TermsOfUse.Value, PrivacyPolicy.Value) = (Read("terms_of_use"), Read("privacy_policy"));
        m_tabs.Select(parameters.Document == LegalDocumentType.TermsOfUse ? 0 : 1);
    }

    /// <summary>The document in the player's language, else the English one.</summary>
    private static string Read(string document)
    {
        string own = FileOf(Language.GetLanguage());
        return File.ReadAllText(File.Exists(own) ? own : FileOf(Languages.EnglishUS)).TrimEnd();

        string FileOf(Languages language) => Path.Combine(Paths.Shipped, "legal", $"{document}.{language.GetString()}.txt");
    }

    private void Answer(Action? effect)
    {
        ParentPage.Close();
        effect?.Invoke();
    }
}
