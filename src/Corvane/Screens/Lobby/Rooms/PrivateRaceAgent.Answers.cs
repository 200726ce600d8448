using Corvane.Localisation;
using Corvane.Race.Net;
using Corvane.Screens.Flow;
using Corvane.Ui.Feedback;
using Corvane.Ui.Framework;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Screens.Lobby;

/// <summary>What may be asked of the server, and what its answers mean.</summary>
public sealed partial class PrivateRaceAgent
{
    private static readonly Strings s_lost = StringTable.GetStringID("LABEL_FRIENDLY_RACE_ROOM_LOST"), s_racing = StringTable.GetStringID("LABEL_FRIENDLY_RACE_ROOM_RACING"),
        s_wentOn = StringTable.GetStringID("LABEL_FRIENDLY_RACE_ROOM_WENT_ON");

    /// <summary>Whether a request makes sense: nobody is in two rooms, and without one there is nothing to change.</summary>
    public bool Allows(Endpoints endpoint, string code) => endpoint switch
    {
        Endpoints.PrivateRaceCreateLobby => Lobby is null,
        Endpoints.PrivateRaceJoinLobby => Lobby is null || Lobby.Code == code,
        _ => Lobby is not null && Lobby.Code == code,
    };

    /// <summary>Brings the room up to date. An answer about one that was left meanwhile changes nothing.</summary>
    /// <param name="endpoint">What was asked.</param>
    /// <param name="code">Of which room; empty for a new one.</param>
    /// <param name="result">The answer; null when there was none.</param>
    public void React(Endpoints endpoint, string code, Result? result)
    {
        bool isEntering = endpoint is Endpoints.PrivateRaceCreateLobby or Endpoints.PrivateRaceJoinLobby, isAboutThis = Lobby?.Code == code;
        if (!isEntering && !isAboutThis)
        {
            return;
        }
        if (result is null)
        {
            if (isEntering)
            {
                Tell(Strings.LABEL_FRIENDLY_RACE_CONNECTION_TIMEOUT);
            }
        }
        else if (result.Error is { } error)
        {
            HandleRequestErrors(error.ErrorCode, isAboutThis);
        }
        else if (result.PrivateLobbyResult is { LobbyCode.Length: > 0 } told && (Lobby is null ? isEntering : Lobby.Code == told.LobbyCode))
        {
            Update(told);
        }
    }

    /// <summary>The player is in no room any more.</summary>
    /// <param name="reason">What is said about it; 0 for nothing.</param>
    public void LoseLobby(Strings reason = 0)
    {
        m_raceManager.Cache.FreeCache();
        m_raceManager.ClearRequestQueue();
        LeadHome();
        if (reason != 0)
        {
            Tell(reason);
        }
    }

    /// <summary>With the room go all pages to which it has led, and the way into its race. Who races comes home at the end of that.</summary>
    private static void LeadHome()
    {
        if (GameFlow.Instance!.RaceFlowInProgress)
        {
            return;
        }
        SessionManager.Instance!.EndSession(endOfRace: false);
        if (MenuSystem.Instance.IsPageInStack((int)MenuPageIdentifier.lobby_setup))
        {
            DialogSystem.Instance.CloseAllPages(UISystemClosureReason.StandardClose);
            MenuSystem.Instance.MoveToPage(MenuPageIdentifier.home_page);
        }
    }

    private void Update(PrivateLobbyResult told)
    {
        long[] missing = m_raceManager.Cache.UpdateLobby(told);
        if (told.LobbyDetails is { } details)
        {
            m_raceManager.Cache.UpdateLobbyDetails(details);
        }
        if (m_raceManager.Cache.LocalPlayer is null)
        {
            LoseLobby(s_lost);
        }
        else if (missing.Length > 0)
        {
            m_raceManager.FetchPlayerDetails(missing);
        }
    }

    private void HandleRequestErrors(ErrorCodes code, bool isAboutThis)
    {
        bool isHost = m_raceManager.Cache.LocalPlayer?.Role == PrivateLobbyRole.Host;
        switch (code)
        {
            case ErrorCodes.PrivateLobbyCallerNotFromLobby when isAboutThis && IsRaceOver:
                LoseLobby(s_wentOn);
                break;
            case ErrorCodes.PrivateLobbyCallerNotFromLobby when isAboutThis:
            case ErrorCodes.PrivateLobbyHostDisconnected when isAboutThis && isHost:
                LoseLobby(s_lost);
                break;
            case ErrorCodes.PrivateLobbyHostDisconnected when isAboutThis:
                LoseLobby(Strings.LABEL_FRIENDLY_RACE_HOST_DISCONNECTED);
                break;
            case ErrorCodes.PrivateLobbyNotFound when isAboutThis:
                LoseLobby(Strings.LABEL_FRIENDLY_RACE_ROOM_EXPIRED);
                break;
            case ErrorCodes.PrivateLobbyNotFound or ErrorCodes.PrivateLobbyHostDisconnected:
                Tell(Strings.LABEL_FRIENDLY_RACE_ROOM_NOT_FOUND);
                break;
            case ErrorCodes.PrivateLobbyFull:
                Tell(Strings.LABEL_FRIENDLY_RACE_ROOM_FULL);
                break;
            case ErrorCodes.PrivateLobbyCodeGenerationFailed:
                Tell(Strings.LABEL_FRIENDLY_RACE_ROOM_CREATION_FAILED);
                break;
            case ErrorCodes.PrivateLobbyIncompatibleClientVersion:
                Tell(Strings.LABEL_FRIENDLY_RACE_INCOMPATIBLE_CLIENT_VERSION);
                break;
            case ErrorCodes.PrivateLobbyUnexpectedStatus when !isAboutThis:
                Tell(s_racing);
                break;
            case ErrorCodes.PrivateLobbyUnexpectedStatus or ErrorCodes.PrivateRaceNotEnoughPlayers or ErrorCodes.PrivateRacePlayersMustBeReady:
                Go(State.PollingLobby);
                break;
        }
    }
}
