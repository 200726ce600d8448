using System.Runtime.InteropServices;
using Corvane.Backend;
using Corvane.Localisation;
using Corvane.Platform;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.App;

/// <summary>Lets the player ask for help, with everything that would be asked back: in a mail where somebody has an address for it, else as lines to hand on.</summary>
public sealed class EmailCustomerSupport : Component
{
    /// <summary>What whoever helps needs to know, each with its name. Nothing of it lets anybody play as this player.</summary>
    public static IReadOnlyList<(string Name, string Value)> Details =>
    [
        (Text("BODY_DETAIL_ACCOUNT_ID"), AccountManager.LastValidAccountIdString is { Length: > 0 } account ? account : "–"),
        (Text("BODY_DETAIL_DEVICE_ID"), Text("BODY_DEVICE")),
        (Text("BODY_DETAIL_DEVICE_MODEL"), string.Join(", ", new[] { Application.DeviceModel, $"{RuntimeInformation.OSArchitecture}", RuntimeInformation.OSDescription }.Where(part => part.Length > 0))),
        (Text("BODY_DETAIL_VERSION"), $"{MasterManifest.VersionNumber} ({MasterManifest.BuildCode})"),
    ];

    /// <summary>The same as text, a line for each.</summary>
    public static string Lines => string.Join('\n', Details.Select(one => $"{one.Name}: {one.Value}"));

    public void SendEmail()
    {
        if (Text("ADDRESS").Length == 0 || !Application.OpenUrl(GetEmailString()))
        {
            DialogSystem.Instance.ShowPage(DialogPageIdentifier.help);
        }
    }

    /// <summary>The mail as an address that the system's own mail program opens.</summary>
    public static string GetEmailString() =>
        $"mailto:{Uri.EscapeDataString(Text("ADDRESS"))}?subject={Uri.EscapeDataString(Text("SUBJECT"))}&body={Uri.EscapeDataString($"{Text("BODY_PREFIX")}\n\n\n{Lines}\n\n{Text("BODY_SUFFIX")}\n")}";

    private static string Text(string name) => StringTable.GetString("LABEL_SUPPORT_EMAIL_" + name);
}
