using Corvane.Backend;
using Corvane.Ui.Framework;

namespace Corvane.Screens.App;

/// <summary>Offers once to connect the player with the account of this device, so that nothing is lost with it.</summary>
public sealed class SaveProgressDialog : GuiPageContent
{
    private readonly DeviceAccountView m_deviceAccountView = null!;

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        AccountManager.Instance!.NoteSaveDialogShown();
    }

    public override void OnHide(GuiPageParameters? parameters, UISystemClosureReason reason)
    {
        base.OnHide(parameters, reason);
        (parameters as SaveProgressDialogParameters)?.OnHide?.Invoke();
    }

    public void OnConnectPressed()
    {
        ParentPage.Close();
        m_deviceAccountView.ToggleLogin();
    }
}
