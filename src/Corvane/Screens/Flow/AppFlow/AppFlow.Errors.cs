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
    /// <summary>The game ends because of an error: a second one changes nothing, but a new beginning does.</summary>
    private bool m_isEndingInError;

    /// <summary>What the player reads once the game has ended: of several messages the last one, which comes from whoever has asked and knows what has failed.</summary>
    private DialogGeneralInformationParameters? m_lastWords;

    /// <summary>In what the servers have failed whoever is in with them; null for nothing.</summary>
    private DialogGeneralInformationParameters? m_serverFailure;

    /// <summary>The servers do not serve this version any more, which is told after the race.</summary>
    private bool m_needsUpdate;

    /// <summary>Whether what the player does now can go on without the servers. The first race comes before the game is ready.</summary>
    public bool CanTurnOffline() => GetPhase is AppFlowPhase.FirstRunFlow or AppFlowPhase.GameReady && GameFlow.Instance is { RaceFlowInProgress: true }
        && (SessionManager.CurrentSession is { IsLocalConnection: true } || FTUEManager.Instance.OrNull()?.IsPhaseActive(FTUEPhase.FirstRace) == true);

    /// <summary>Says that the servers failed, and how.</summary>
    /// <param name="offerOffline">The player may go on without them; nothing ends before the answer.</param>
    public void EnterErrorState(RequestBehaviour.Status status, QXError? error, bool offerOffline)
    {
        if (offerOffline)
        {
            Tell(Offer(status, error));
        }
        else
        {
            m_serverFailure = Describe(status, error);
            EndIfServersFailed();
        }
    }

    /// <summary>Ends the game and says why. The answer begins it anew, unless the message leads elsewhere.</summary>
    public void EnterErrorState(DialogGeneralInformationParameters? message)
    {
        message ??= new DialogGeneralInformationParameters { m_title = StringTable.GetString("TITLE_ERROR_GENERIC"), m_positiveButtonLabel = StringTable.GetString("BUTTON_ERROR_RESTART") };
        message.m_closeButtonEnabled = false;
        message.m_confirmationCallback ??= ReloadApp;
        m_lastWords = message;
        EndInError(() => OverlaySystem.Instance.ShowPage(OverlayPageIdentifier.error, m_lastWords));
    }

    /// <summary>Ends the game and begins it anew without a word. What no server has heard of the player's choices is kept for the next login.</summary>
    public void EnterErrorStateAndReload()
    {
        RESTQueue.KeepChoices();
        EndInError(ReloadApp);
    }

    /// <summary>The servers have been away for longer than anybody waits: the player begins anew or goes on without them.</summary>
    private void TellUnreachable()
    {
        DialogGeneralInformationParameters message = Offer(RequestBehaviour.Status.ConnectionFailure, error: null);
        message.m_confirmationLabel = StringTable.GetString("BODY_PROGRESS_NOT_KEPT");
        Tell(message);
    }

    /// <summary>What the servers have failed in, with the two ways to go on.</summary>
    private DialogGeneralInformationParameters Offer(RequestBehaviour.Status status, QXError? error)
    {
        DialogGeneralInformationParameters message = Describe(status, error);
        message.m_confirmationCallback = EnterErrorStateAndReload;
        message.m_negativeButtonLabel = StringTable.GetString("BUTTON_DIALOG_CONNECTION_ERROR_PLAY_OFFLINE");
        message.m_declineCallback = EnterOfflineMode;
        return message;
    }

    /// <summary>Has the player choose how to go on. A race is finished before, whether or not it needs a server.</summary>
    private void Tell(DialogGeneralInformationParameters message)
    {
        m_wait.Over();
        if (ConnectionManager.Instance!.CanTurnOffline())
        {
            ConnectionManager.TurnOfflineMode();
        }
        if (GameFlow.Instance!.RaceFlowInProgress)
        {
            Dialogs.Ask(message);
        }
        else
        {
            OverlaySystem.Instance.ShowPage(OverlayPageIdentifier.error, message);
        }
    }

    /// <summary>Says that the servers do not serve this version any more, if need be after the race.</summary>
    public void EnterForceUpdateState()
    {
        m_needsUpdate = GameFlow.Instance!.RaceFlowInProgress;
        if (m_needsUpdate)
        {
            return;
        }
        SetPhase(AppFlowPhase.AppRequiresUpdate);
        m_wait.Over();
        DialogSystem.Instance.ShowPage(DialogPageIdentifier.update_game, new UpdateGameDialogParameters(AccountManager.LastValidAccountIdString));
    }

    /// <summary>Ends the game if the servers have failed, and tells whether it does. A race against others comes to its end before, or what it brings would be lost.</summary>
    private bool EndIfServersFailed()
    {
        if (m_serverFailure is not { } message || GameFlow.Instance!.RaceFlowInProgress)
        {
            return false;
        }
        RESTQueue.KeepChoices();
        EnterErrorState(message);
        return true;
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
        LetPagesCome();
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

    private static void ShowWarning(Strings text) => Tell("TITLE_WARNING", StringTable.GetString(text));

    /// <summary>Says something that the player only has to read. What follows waits for that.</summary>
    private static void Tell(string title, string text, Action? then = null) => Dialogs.Ask(new DialogGeneralInformationParameters
    {
        m_title = StringTable.GetString(title),
        m_informationLabel = text,
        m_positiveButtonLabel = StringTable.GetString("BUTTON_OK"),
        m_confirmationCallback = then,
        m_closeButtonEnabled = then is null,
    });

    /// <summary>A ban may be over. Who may not play with others can still practise.</summary>
    private void ShowBan(PlayerBan ban)
    {
        string reason = ban.Reason == 0 ? StringTable.GetString("BODY_DIALOG_BANNED_DEFAULT") : StringTable.GetString(ban.Reason);
        Tell(new DialogGeneralInformationParameters
        {
            m_title = StringTable.GetString("TITLE_DIALOG_BANNED"),
            m_informationLabel = reason,
            m_positiveButtonLabel = StringTable.GetString("BUTTON_ERROR_RETRY"),
            m_confirmationCallback = EnterErrorStateAndReload,
            m_negativeButtonLabel = StringTable.GetString("BUTTON_DIALOG_CONNECTION_ERROR_PLAY_OFFLINE"),
            m_declineCallback = EnterOfflineMode,
            m_closeButtonEnabled = false,
        });
    }

    private void ShowConflict(PlayerState withDeviceAccount, PlayerState withoutDeviceAccount)
    {
        m_wait.Over();
        DialogSystem.Instance.ShowPage(DialogPageIdentifier.conflict_resolution, new AccountConflictDialogParameters(withDeviceAccount, withoutDeviceAccount));
    }
}
