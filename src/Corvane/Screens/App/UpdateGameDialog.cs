using Corvane.Localisation;
using Corvane.Screens.Flow;
using Corvane.Ui.Framework;

namespace Corvane.Screens.App;

/// <summary>Says that the servers need a newer version of the game. Without them it can still be played.</summary>
public sealed class UpdateGameDialog : GuiPageContent
{
    public Bindable<string> AccountID { get; } = new();

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        string account = (parameters as UpdateGameDialogParameters)?.CachedAccountId ?? "";
        AccountID.Value = account.Length == 0 ? "" : StringTable.GetString("LABEL_SETTINGS_ACCOUNT_ID", account);
    }

    /// <summary>The player has to choose: there is nothing behind this page.</summary>
    public override void OnBack() { }

    public void Action_EnterOfflineMode()
    {
        ParentPage.Close();
        AppFlow.Instance!.EnterOfflineMode();
    }

    public void Action_Quit() => GameHost.Current?.Quit();
}
