using System.Text;
using Corvane.Backend;
using Corvane.Backend.Player;
using Corvane.Localisation;
using Corvane.Platform;
using Corvane.Ui.Framework;

namespace Corvane.Screens.App;

/// <summary>Lets the player write to whoever helps with the game, with everything in the mail that would be asked for.</summary>
public sealed class EmailCustomerSupport : Component
{
    /// <summary>Somebody helps with this edition of the game.</summary>
    public Bindable<bool> IsAvailable { get; } = new();

    public void SendEmail() => Application.OpenUrl(GetEmailString());

    /// <summary>The mail as an address that the system's own mail program opens.</summary>
    public static string GetEmailString() =>
        $"mailto:{Text("ADDRESS")}?subject={Uri.EscapeDataString(Text("SUBJECT"))}&body={Uri.EscapeDataString(GetEmailBody())}";

    protected override void OnEnable() => IsAvailable.Value = Text("ADDRESS").Length > 0;

    private static string Text(string name) => StringTable.GetString("LABEL_SUPPORT_EMAIL_" + name);

    private static string GetEmailBody()
    {
        var body = new StringBuilder();
        body.Append(Text("BODY_PREFIX")).Append("\n\n\n");
        body.Append(AccountManager.IsAccountIdValid
            ? $"{Text("BODY_DETAIL_ACCOUNT_ID")} {PlayerStateManager.Instance!.LocalPlayerState.AccountIdString}\n"
            : $"{Text("BODY_DETAIL_PLAYER_ACCOUNT")} No account\n");
        body.Append($"{Text("BODY_DETAIL_DEVICE_ID")} {SupportedDevices.getCurrentDeviceType()}\n");
        body.Append($"{Text("BODY_DETAIL_DEVICE_MODEL")} {Application.DeviceModel} {System.Runtime.InteropServices.RuntimeInformation.OSDescription}\n");
        body.Append(StringTable.GetString("LABEL_SETTINGS_VERSION_NUMBER", MasterManifest.VersionNumber)).Append("\n\n");
        return body.Append(Text("BODY_SUFFIX")).Append('\n').ToString();
    }
}
