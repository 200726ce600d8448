using Corvane.Localisation;
using Corvane.Screens.Flow;
using Corvane.Ui.Framework;

namespace Corvane.Screens.App;

/// <summary>Lets the player take back the consent given before.</summary>
public sealed class OptOutDialog : GuiPageContent
{
    public Bindable<string> Information { get; } = new();

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        bool isUnderAge = ProcessManager.GetSystemSafe<LegalPlugin>()?.IsAppInRestrictedMode == true;
        Information.Value = StringTable.GetString(isUnderAge ? "LEGAL_WITHDRAW_CONSENT_PROMPT_UNDER" : "LEGAL_WITHDRAW_CONSENT_PROMPT_OVER");
    }

    public void Action_OptOutConfirm()
    {
        ParentPage.Close();
        ProcessManager.GetSystemSafe<LegalPlugin>()?.OptOut();
    }
}
