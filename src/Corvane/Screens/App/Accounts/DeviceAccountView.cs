/*
 * Shows how the device's account stands to the player, and acts on the button that connects them.
 * ToggleLogin takes one of three ways: without a platform login it explains that one is needed,
 * with a registered account it requests a logout, and otherwise it asks AccountManager to register
 * the account. The answer comes to OnRegistered, which tells of a conflict or a failure and then
 * has Refresh fill the bindings again, as on each enabling.
 */
using Corvane.Backend;
using Corvane.Localisation;
using Corvane.Platform;
using Corvane.Screens.Flow;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.App;

/// <summary>Says whether the account of this device leads to the player, and lets the player change that.</summary>
public sealed class DeviceAccountView : Component
{
    /// <summary>There is something to sign in to.</summary>
    public Bindable<bool> IsAvailable { get; } = new();

    /// <summary>The progress is found again on a new device.</summary>
    public Bindable<bool> IsLoggedIn { get; } = new();

    /// <summary>Another device can play as the same player.</summary>
    public Bindable<bool> CanBeShared { get; } = new();

    /// <summary>What the account is called.</summary>
    public Bindable<string> GameSaveAccountName { get; } = new();

    public Bindable<Sprite?> GameSaveAccountIcon { get; } = new();

    /// <summary>Whether the player's progress is safe, and what the account does for it.</summary>
    public Bindable<string> SaveStateTitle { get; } = new();

    public Bindable<string> SaveStateDescription { get; } = new();

    /// <summary>Connects the account of this device with the player; who is connected already is told how to play as somebody else.</summary>
    public void ToggleLogin()
    {
        if (!QXDeviceAccount.IsLoggedIn)
        {
            ShowExternalLoginPopup();
        }
        else if (AccountManager.Instance!.IsCurrentDeviceAccountRegistered)
        {
            RequestLogout();
        }
        else
        {
            AccountManager.Instance.RequestRegisterDeviceAccount(OnRegistered);
        }
    }

    public void ShowAchievementPage() => GameCenterAccessPoint.ShowAchievements();

    public void Action_ShowGameCenter() => GameCenterAccessPoint.ShowGameCenter();

    protected override void OnEnable() => Refresh();

    private static void ShowExternalLoginPopup() =>
        ShowMessagePopup(QXDeviceAccount.AccountTypeName, StringTable.GetString(QXDeviceAccount.GetErrorLabel(QXDeviceAccount.ErrorTypes.ExternalLoginRequired)), null);

    private static void ShowMessagePopup(Strings title, string text, Action? then) => Dialogs.Ask(new DialogGeneralInformationParameters
    {
        m_title = StringTable.GetString(title),
        m_informationLabel = text,
        m_positiveButtonLabel = StringTable.GetString(Strings.BUTTON_OK),
        m_confirmationCallback = then,
    });

    /// <summary>
    /// Only ExternalLogoutRequired is told to the player; any other result passes without a
    /// message.
    /// </summary>
    private static void RequestLogout() => QXDeviceAccount.RequestLogout(error =>
    {
        if (error == QXDeviceAccount.ErrorTypes.ExternalLogoutRequired)
        {
            ShowMessagePopup(Strings.TITLE_ACTION_UNAVAILABLE, StringTable.GetString(QXDeviceAccount.GetErrorLabel(error)), null);
        }
    });

    /// <summary>
    /// Conflicts are looked at first, so isAnswered counts only where there is none. A registration
    /// that worked shows no message and just refreshes the view.
    /// </summary>
    private void OnRegistered(bool isAnswered, bool accountConflict, bool externalAccountConflict)
    {
        if (accountConflict || externalAccountConflict)
        {
            Strings text = accountConflict ? Strings.BODY_DEVICE_ACCOUNT_CONFLICT_ACCOUNT : Strings.BODY_DEVICE_ACCOUNT_CONFLICT_EXTERNAL_ACCOUNT;
            // Decides what follows the message: an external conflict not yet processed reloads the
            // app, any other conflict requests a logout. With both conflicts set and
            // ConflictProcessed false, the text is that of accountConflict, yet the app is
            // reloaded.
            bool isNew = externalAccountConflict && !AccountManager.Instance!.ConflictProcessed;
            ShowMessagePopup(Strings.TITLE_DEVICE_ACCOUNT_CONFLICT, StringTable.GetString(text, StringTable.GetString(QXDeviceAccount.AccountTypeName)), isNew ? AppFlow.Instance!.ReloadApp : RequestLogout);
        }
        else if (!isAnswered)
        {
            ShowMessagePopup(Strings.TITLE_DIALOG_SERVER_ERROR, StringTable.GetString(Strings.BODY_ERROR_SERVER_ACCOUNT_LINK), null);
        }
        // The answer can come after the view has gone, as SaveProgressDialog closes its page
        // before it calls ToggleLogin. The messages above need no view, the bindings do.
        if (IsAlive(this))
        {
            Refresh();
        }
    }

    private void Refresh()
    {
        // The order matters, as each flag builds on the one before: offline, IsAvailable is false,
        // which makes IsLoggedIn and then CanBeShared false, and the texts below offer to connect.
        IsAvailable.Value = AppFlow.HasServers && !AppFlow.Offline;
        IsLoggedIn.Value = IsAvailable && AccountManager.Instance is { IsCurrentDeviceAccountRegistered: true };
        CanBeShared.Value = IsLoggedIn && URLManager.IsServerElsewhere;
        GameSaveAccountName.Value = StringTable.GetString(QXDeviceAccount.AccountTypeName);
        GameSaveAccountIcon.Value = Engine.Resources.Load<Sprite>(QXDeviceAccount.Icon);
        SaveStateTitle.Value = StringTable.GetString(IsLoggedIn ? Strings.LABEL_SETTINGS_CONNECTED : Strings.LABEL_SETTINGS_CONNECT);
        SaveStateDescription.Value = StringTable.GetString(IsLoggedIn ? QXDeviceAccount.AccountConnectedDescription : QXDeviceAccount.AccountConnectDescription);
    }
}
