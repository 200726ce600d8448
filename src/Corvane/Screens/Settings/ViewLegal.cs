using Corvane.Localisation;
using Corvane.Meta;
using Corvane.Platform;
using Corvane.Screens.Flow;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Settings;

/// <summary>Leads to the documents that the player agreed to, and to taking that back.</summary>
public sealed class ViewLegal : Component
{
    public Bindable<bool> CanShowOptOutButton { get; } = new();

    public Bindable<bool> CanShowChangeAgeButton { get; } = new();

    public Bindable<bool> CanEnableChangeAgeButton { get; } = new();

    /// <summary>When the age can be changed again; empty if it can now.</summary>
    public Bindable<string> AgeChangeWait { get; } = new("");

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
        HasButtons.Value = CanShowOptOutButton || CanShowChangeAgeButton;
        ShowAgeWait();
        TimerManager.OnIntervalOneSecondEvent += ShowAgeWait;
    }

    protected override void OnDisable() => TimerManager.OnIntervalOneSecondEvent -= ShowAgeWait;

    private void ShowAgeWait()
    {
        TimeSpan? wait = ProcessManager.GetSystemSafe<LegalPlugin>() is { CanChangeAge: false } legal ? legal.TimeUntilAgeChange : null;
        CanEnableChangeAgeButton.Value = wait is null;
        AgeChangeWait.Value = wait is { } left ? StringTable.GetString("LABEL_SETTINGS_AGE_WAIT", TimeFormatting.LocaliseDuration(left)) : "";
    }
}
