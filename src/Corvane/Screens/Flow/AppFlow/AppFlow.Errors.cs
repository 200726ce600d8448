using System.Collections;
using System.Globalization;
using Corvane.Backend;
using Corvane.Backend.Requests;
using Corvane.Localisation;
using Corvane.Meta.Tutorial;
using Corvane.Race.Net;
using Corvane.Screens.App;
using Corvane.Ui.Framework;
using StateServerApi;
using Tarvo.Enums;
using PlayerState = Corvane.Backend.Player.PlayerState;

namespace Corvane.Screens.Flow;

/// <summary>What the player is told when the game cannot go on as it is, and where each answer leads.</summary>
public sealed partial class AppFlow
{
    /// <summary>Seconds in which a server that is back has answered. The player is at home meanwhile, and would be torn out of whatever comes next.</summary>
    private const float PatienceForReturn = 2;

    /// <summary>The game ends because of an error: a second one changes nothing, but a new beginning does.</summary>
    private bool m_isEndingInError;

    /// <summary>The player knows already that the servers were away, and has come back to one.</summary>
    private bool m_isLastAttempt;

    /// <summary>Whether what the player does now can go on without the servers.</summary>
    public bool CanTurnOffline() => IsGameReady && GameFlow.Instance is { RaceFlowInProgress: true }
        && (SessionManager.CurrentSession is { IsLocalConnection: true } || FTUEManager.Instance.OrNull()?.IsPhaseActive(FTUEPhase.FirstRace) == true);

    /// <summary>Says that the servers failed, and how.</summary>
    /// <param name="offerOffline">The player may go on without them; nothing ends before the answer, which comes after a race that needs no server.</param>
    public void EnterErrorState(RequestBehaviour.Status status, QXError? error, bool offerOffline)
    {
        DialogGeneralInformationParameters message = Describe(status, error);
        if (!offerOffline)
        {
            EnterErrorState(message);
            return;
        }
        m_wait.Over();
        message.m_confirmationCallback = EnterErrorStateAndReload;
        message.m_negativeButtonLabel = StringTable.GetString("BUTTON_DIALOG_CONNECTION_ERROR_PLAY_OFFLINE");
        message.m_declineCallback = EnterOfflineMode;
        if (CanTurnOffline())
        {
            ConnectionManager.TurnOffline();
            Dialogs.Ask(message);
        }
        else
        {
            OverlaySystem.Instance.ShowPage(OverlayPageIdentifier.error, message);
        }
    }

    /// <summary>Ends the game and says why. The answer begins it anew, unless the message leads elsewhere.</summary>
    public void EnterErrorState(DialogGeneralInformationParameters? message)
    {
        message ??= new DialogGeneralInformationParameters { m_title = StringTable.GetString("TITLE_ERROR_GENERIC"), m_positiveButtonLabel = StringTable.GetString("BUTTON_ERROR_RESTART") };
        message.m_closeButtonEnabled = false;
        message.m_confirmationCallback ??= ReloadApp;
        EndInError(() => OverlaySystem.Instance.ShowPage(OverlayPageIdentifier.error, message));
    }

    /// <summary>Ends the game and begins it anew without a word.</summary>
    public void EnterErrorStateAndReload() => EndInError(ReloadApp);

    /// <summary>Says once that what follows is not kept. Whoever races finishes the race first.</summary>
    private void GoOnAlone()
    {
        StaysOffline = true;
        m_wait.Over();
        if (ConnectionManager.Instance!.CanTurnOffline())
        {
            ConnectionManager.TurnOffline();
        }
        (bool isTold, m_isLastAttempt) = (m_isLastAttempt, false);
        if (isTold && !GameFlow.Instance!.RaceFlowInProgress)
        {
            EnterOfflineMode();
            return;
        }
        Tell("TITLE_ERROR_OFFLINE", StringTable.GetString("BODY_PROGRESS_NOT_KEPT"), AskOnceMore);
    }

    /// <summary>Until the player has read that, a server elsewhere may be back.</summary>
    private void AskOnceMore()
    {
        if (!URLManager.IsServerElsewhere)
        {
            EnterOfflineMode();
            return;
        }
        URLManager.RequestEntryFromGatekeeper(settings =>
        {
            if (settings.URL is null)
            {
                EnterOfflineMode();
                return;
            }
            (StaysOffline, m_isLastAttempt) = (false, true);
            if (Offline)
            {
                ReloadApp();                                                // during a race this device has begun to answer, and home has opened so
                return;
            }
            ConnectionManager.Instance!.ConnectToGatekeeper(RequestLogin);
        }, PatienceForReturn);
    }

    /// <summary>Says that the servers do not serve this version any more.</summary>
    public void EnterForceUpdateState()
    {
        SetPhase(AppFlowPhase.AppRequiresUpdate);
        m_wait.Over();
        DialogSystem.Instance.ShowPage(DialogPageIdentifier.update_game, new UpdateGameDialogParameters(AccountManager.LastValidAccountIdString));
    }

    private void EndInError(Action atEnd)
    {
        if (!m_isEndingInError)
        {
            Begin(ErrorShutdownRoutine(atEnd));
        }
    }

    private IEnumerator ErrorShutdownRoutine(Action atEnd)
    {
        m_isEndingInError = true;
        SetPhase(AppFlowPhase.AppErrored);              // the game's face is there while everything else goes
        yield return UnloadGame();
        m_isEndingInError = false;
        m_appFlowTransitions.ResetTransitions();        // a new beginning that came to nothing leaves the picture covered
        atEnd();
    }

    private DialogGeneralInformationParameters Describe(RequestBehaviour.Status status, QXError? error)
    {
        bool isMaintenance = error?.ErrorCode is ErrorCodes.MaintainenceMode or ErrorCodes.ServerBusy;
        (string title, string body) = status switch
        {
            RequestBehaviour.Status.ConnectionFailure or RequestBehaviour.Status.Timeout => ("TITLE_ERROR_OFFLINE", "BODY_ERROR_OFFLINE_INFO"),
            RequestBehaviour.Status.LoginTimeOut => ("TITLE_ERROR_GENERIC", "BODY_ERROR_UNAUTHORISED"),
            _ when isMaintenance => ("TITLE_ERROR_MAINTAINENCEMODE", "BODY_ERROR_MAINTAINENCEMODE_INFO"),
            _ => ("TITLE_ERROR_GENERIC", "BODY_ERROR_SERVER"),
        };
        return new DialogGeneralInformationParameters
        {
            m_title = error is { LocalisationId: not 0 } ? StringTable.GetString(error.LocalisationId) : StringTable.GetString(title),
            m_informationLabel = StringTable.GetString(body),
            m_positiveButtonLabel = StringTable.GetString(isMaintenance ? "BUTTON_ERROR_RETRY" : "BUTTON_ERROR_RESTART"),
            m_errorCode = error is null || status == RequestBehaviour.Status.LoginTimeOut ? null : ((int)error.ErrorCode).ToString(CultureInfo.InvariantCulture),
            m_confirmationCallback = !isMaintenance ? null : () =>
            {
                SetPhase(AppFlowPhase.MaintainenceMode);
                ReloadApp();
            },
            m_closeButtonEnabled = false,
        };
    }

    private static void ShowWarning(Strings text) => Tell("TITLE_DIALOG_SERVER_ERROR", StringTable.GetString(text));

    /// <summary>Says something that the player only has to read. What follows waits for that.</summary>
    private static void Tell(string title, string text, Action? then = null) => Dialogs.Ask(new DialogGeneralInformationParameters
    {
        m_title = StringTable.GetString(title),
        m_informationLabel = text,
        m_positiveButtonLabel = StringTable.GetString("BUTTON_OK"),
        m_confirmationCallback = then,
        m_closeButtonEnabled = then is null,
    });

    /// <summary>Who may not play with others can still practise.</summary>
    private void ShowBan(PlayerBan ban)
    {
        string reason = ban.Reason == 0 ? StringTable.GetString("BODY_DIALOG_BANNED_DEFAULT") : StringTable.GetString(ban.Reason);
        m_wait.Over();
        OverlaySystem.Instance.ShowPage(OverlayPageIdentifier.error, new DialogGeneralInformationParameters
        {
            m_title = StringTable.GetString("TITLE_DIALOG_BANNED"),
            m_informationLabel = reason,
            m_confirmationLabel = ban.IsPermanentBan ? null : StringTable.GetString("BODY_DIALOG_BANNED_UNTIL", TimeUtils.FromUnixTime(ban.End).ToLocalTime()),
            m_positiveButtonLabel = StringTable.GetString("BUTTON_DIALOG_CONNECTION_ERROR_PLAY_OFFLINE"),
            m_confirmationCallback = EnterOfflineMode,
            m_closeButtonEnabled = false,
        });
    }

    private void ShowConflict(PlayerState withDeviceAccount, PlayerState withoutDeviceAccount)
    {
        m_wait.Over();
        DialogSystem.Instance.ShowPage(DialogPageIdentifier.conflict_resolution, new AccountConflictDialogParameters(withDeviceAccount, withoutDeviceAccount));
    }
}
