using Corvane.Localisation;
using Corvane.Screens.Flow;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.App;

/// <summary>What a button does that is there while the game runs offline: it leads back to the servers. Where there are none, it says so.</summary>
public sealed class OfflineDialogTrigger : Component
{
    public Bindable<string> Label { get; } = new("");

    public void Action_ShowOfflineDialog()
    {
        if (AppFlow.HasServers)
        {
            AppFlow.Instance!.ReloadAppWithConsentPrompt();
        }
        else
        {
            DialogSystem.Instance.ShowPage(DialogPageIdentifier.offline_mode);
        }
    }

    protected override void OnEnable() => Label.Value = StringTable.GetString(AppFlow.HasServers ? "BUTTON_GO_ONLINE" : "TITLE_OFFLINE_MODE");
}
