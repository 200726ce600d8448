using Corvane.Backend.Player;
using Corvane.Backend.Requests;
using Corvane.Localisation;
using Corvane.Meta.Achievements;
using Corvane.Platform.Metrics;
using Corvane.Screens.Flow;
using Corvane.Ui.Framework;
using Quillon;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Screens.Settings;

/// <summary>Forgets the player, here and on the servers, and begins the game anew.</summary>
internal static class DataDeletion
{
    private const float TimeoutSeconds = 30;

    /// <summary>What is known of the player on the servers stays there while they cannot be reached.</summary>
    public static void Ask() => Dialogs.Ask(new DialogGeneralInformationParameters
    {
        m_title = StringTable.GetString("BUTTON_SETTINGS_DELETE_ALL_DATA"),
        m_informationLabel = StringTable.GetString("BODY_DELETE_DATA_DIALOG"),
        m_confirmationLabel = AppFlow.Offline && AppFlow.HasServers ? StringTable.GetString("BODY_DELETE_DATA_OFFLINE") : null,
        m_positiveButtonLabel = StringTable.GetString("BUTTON_YES"),
        m_negativeButtonLabel = StringTable.GetString("BUTTON_CANCEL"),
        m_confirmationCallback = Delete,
        m_closeButtonEnabled = false,
        m_startsAtNegativeButton = true,
    });

    private static void Delete() => RESTQueue.PostWithAuthorization(
        Endpoints.AccountDelete, new DeleteAccountRequest(), RESTDispatch.CreateBinaryResponseHandler(OnAnswer, RESTDispatch.CallbackPriority.First), timeout: TimeoutSeconds);

    private static void OnAnswer(RequestBehaviour.Status status, Result? result)
    {
        PlayerStateManager.Instance.OrNull()?.ToggleStateUpdate(false);
        if (status != RequestBehaviour.Status.Success || result is not { Error: null })
        {
            AppFlow.Instance!.EnterErrorState(new DialogGeneralInformationParameters
            {
                m_title = StringTable.GetString("TITLE_DIALOG_SERVER_ERROR"),
                m_informationLabel = StringTable.GetString("BODY_DELETE_DATA_FAILED"),
                m_positiveButtonLabel = StringTable.GetString("BUTTON_ERROR_RESTART"),
            });
            return;
        }
        Analytics.ClearAnalyticsEventsCached();
        ProcessManager.GetSystemSafe<AchievementsManager>()?.Forget();
        ProcessManager.GetSystemSafe<QXPropertyStore>()?.WipeAllSaveFiles();
        QXCrashReport.Instance?.DeleteAll();
        ProcessManager.GetSystemSafe<QXLogHandler>().OrNull()?.LogDelete();
        PlayerStateManager.Instance.OrNull()?.DeletePlayerState();
        QXPropertyStore.Load();
        AppFlow.Instance!.ReloadApp();
    }
}
