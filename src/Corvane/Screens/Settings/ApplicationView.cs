using Corvane.Backend;
using Corvane.Localisation;
using Corvane.Platform;
using Corvane.Screens.Flow;

namespace Corvane.Screens.Settings;

/// <summary>Says which game this is, and who plays it where: what somebody who helps would ask for.</summary>
public sealed class ApplicationView : Component
{
    public Bindable<string> GameVersion { get; } = new();

    public Bindable<string> GameBundleID { get; } = new();

    public Bindable<string> PlayerAccountID { get; } = new();

    /// <summary>The name of the place where the server runs; empty without one.</summary>
    public Bindable<string> ServerEnvironment { get; } = new();

    public Bindable<bool> IsOffline { get; } = new();

    protected override void OnEnable()
    {
        GameVersion.Value = StringTable.GetString("LABEL_SETTINGS_VERSION_NUMBER", MasterManifest.VersionNumber);
        GameBundleID.Value = MasterManifest.BuildCode;
        IsOffline.Value = AppFlow.Offline;
        PlayerAccountID.Value = AppFlow.Offline ? "" : StringTable.GetString("LABEL_SETTINGS_ACCOUNT_ID", AccountManager.AccountId);
        ServerEnvironment.Value = AppFlow.Offline ? "" : AccountManager.Instance!.ServerEnvironment;
    }
}
