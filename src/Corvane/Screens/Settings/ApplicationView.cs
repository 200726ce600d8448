using Corvane.Backend;
using Corvane.Data;
using Corvane.Localisation;
using Corvane.Meta.Platform;
using Corvane.Platform;
using Corvane.Platform.Metrics;
using Corvane.Screens.Flow;
using Quillon;
using Tarvo.Enums;

namespace Corvane.Screens.Settings;

/// <summary>Says which game this is, and who plays it where: what somebody who helps would ask for.</summary>
public sealed class ApplicationView : Component
{
    public Bindable<string> GameVersion { get; } = new();

    public Bindable<string> GameBundleID { get; } = new();

    /// <summary>The account that is played, or was last; empty for none.</summary>
    public Bindable<string> LastValidPlayerAccountID { get; } = new();

    public Bindable<bool> HasAccount { get; } = new();

    /// <summary>The name of the place where the server runs; empty without one, and where the server keeps it to itself.</summary>
    public Bindable<string> ServerEnvironment { get; } = new();

    public Bindable<bool> IsOffline { get; } = new();

    /// <summary>The player has said whether to be counted, and may say something else.</summary>
    public Bindable<bool> CanAnalyticsConsentFlowBeTriggered { get; } = new();

    /// <summary>For developers, whom the server tells so: achievements can be taken back.</summary>
    public Bindable<bool> GameCenterAchievementsResetEnabled { get; } = new();

    protected override void OnEnable()
    {
        GameVersion.Value = StringTable.GetString("LABEL_SETTINGS_VERSION_NUMBER", MasterManifest.VersionNumber);
        GameBundleID.Value = MasterManifest.BuildCode;
        IsOffline.Value = AppFlow.Offline;
        HasAccount.Value = AccountManager.LastValidAccountIdString.Length > 0;
        LastValidPlayerAccountID.Value = HasAccount ? StringTable.GetString("LABEL_SETTINGS_ACCOUNT_ID", AccountManager.LastValidAccountIdString) : "";
        ServerEnvironment.Value = IsOn(ClientSettingsTypes.ServerEnvironmentInfoEnabled) && !AppFlow.Offline ? ConnectionManager.Instance!.ServerEnvironment ?? "" : "";
        GameCenterAchievementsResetEnabled.Value = IsOn(ClientSettingsTypes.GameCenterAchievementsResetEnabled);
        CanAnalyticsConsentFlowBeTriggered.Value = Analytics.IsSupported && !AppFlow.Offline && !QXDeviceAccount.IsUnderage
            && DataManager.GameDefinitions?.GlobalSettings is { AnalyticsCollectionEnabled: true }
            && ProcessManager.GetSystemSafe<AnalyticsConsent>() is { ConsentState: not AnalyticsConsentState.None };
    }

    private static bool IsOn(ClientSettingsTypes feature) => ProcessManager.GetSystemSafe<ClientSettingsManager>()?.GetSettingAsBool(ClientSettingsGroupTypes.Features, feature) == true;
}
