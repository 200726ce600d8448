using Corvane.Platform;
using Corvane.Screens.Flow;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Settings;

/// <summary>Leads to the documents that the player agreed to, and to taking that back.</summary>
public sealed class ViewLegal : Component
{
    public Bindable<bool> CanShowOptOutButton { get; } = new();

    public Bindable<bool> CanShowChangeAgeButton { get; } = new();

    public Bindable<bool> CanEnableChangeAgeButton { get; } = new();

    /// <summary>One of the two is there.</summary>
    public Bindable<bool> HasButtons { get; } = new();

    public void Action_ChangeAge() => DialogSystem.Instance.ShowPage(DialogPageIdentifier.age_gate);

    public void Action_OpenTermsOfUse() => LegalPlugin.OpenDocument(LegalDocumentType.TermsOfUse);

    public void Action_OpenPrivacyPolicy() => LegalPlugin.OpenDocument(LegalDocumentType.PrivacyPolicy);

    public void Action_OptOut() => DialogSystem.Instance.ShowPage(DialogPageIdentifier.opt_out);

    protected override void OnEnable()
    {
        LegalPlugin? legal = ProcessManager.GetSystemSafe<LegalPlugin>();
        CanShowOptOutButton.Value = legal?.OptOutButtonEnabled == true;
        CanShowChangeAgeButton.Value = legal?.CanShowSetAgeButton == true;
        CanEnableChangeAgeButton.Value = LegalPlugin.CanChangeAge;
        HasButtons.Value = CanShowOptOutButton || CanShowChangeAgeButton;
    }
}
