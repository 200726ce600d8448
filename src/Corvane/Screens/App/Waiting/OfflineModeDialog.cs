using Corvane.Screens.Flow;
using Corvane.Ui.Framework;

namespace Corvane.Screens.App;

/// <summary>Says that the game runs without its servers, and what that means. Where there are any, it leads back to them.</summary>
public sealed class OfflineModeDialog : GuiPageContent
{
    public Bindable<bool> CanGoOnline { get; } = new();

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        CanGoOnline.Value = AppFlow.HasServers;
    }

    public void Action_GoOnline()
    {
        ParentPage.Close();
        AppFlow.Instance!.ReloadAppWithConsentPrompt();
    }
}
