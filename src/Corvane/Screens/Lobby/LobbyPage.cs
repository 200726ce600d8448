using Corvane.Backend;
using Corvane.Data.Courses;
using Corvane.Localisation;
using Corvane.Meta.Roster;
using Corvane.Race.Net;
using Corvane.Screens.Flow;
using Corvane.Screens.Garage;
using Corvane.Ui.Framework;
using RaceServerAPI;
using Tarvo.Enums;

namespace Corvane.Screens.Lobby;

/// <summary>
/// For developers: the race server's own lobby, where nobody shows an account. Who picks a course opens it, who picks the lobby joins, and the race begins
/// with the second player.
/// </summary>
public sealed class LobbyPage : GuiPageContent
{
    private const int PlayersToStart = 2;

    private readonly LobbyPageTrackSelector m_tracks = null!;
    private readonly LobbyPageRoomSelector m_rooms = null!;
    private readonly ViewCharacterLoadout m_team = null!;

    /// <summary>The player has opened the lobby, and begins the race.</summary>
    private bool m_isHost;

    /// <summary>The player is in the lobby.</summary>
    public Bindable<bool> IsWaiting { get; } = new();

    /// <summary>Who is in the lobby, and where they are going to race.</summary>
    public Bindable<string> Details { get; } = new("");

    private static string Address => new UriBuilder(new Uri(URLManager.GatekeeperURL!, "/race")) { Scheme = URLManager.GatekeeperURL!.Scheme == "https" ? "wss" : "ws" }.Uri.ToString();

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        QXEventDispatch.RegisterInterest(EventNames.OnEnterLoading, this);
        QXEventDispatch.RegisterInterest(EventNames.OnLobbyConnectionIssueOccurred, this);
        QXEventDispatch.RegisterInterest(EventNames.OnDisconnectWithNoReconnectIntent, this);
        QXEventDispatch.RegisterInterest(EventNames.OnLobbyChosen, this);
        m_tracks.OnTrackChosen += Open;
        AtHide(() =>
        {
            QXEventDispatch.UnregisterAllInterests(this);
            SessionManager.Instance.OrNull()?.LeaveLobby();
            m_tracks.OnTrackChosen -= Open;
        });
        m_team.Refresh(new ViewCharacterLoadoutParameters(CharactersManager.Instance!.GetCachedCharacterSlots(CharactersManager.PlayerLoadout)));
        (m_isHost, IsWaiting.Value) = (false, false);
        if (URLManager.GatekeeperURL is not null)
        {
            SessionManager.Instance!.StartSessionJoinLobby(list => ShowRooms(list.Entries ?? []), Address);
            SessionManager.Instance.Lobby!.OnLobbyDetails += OnLobbyDetails;
        }
    }

    private void Open(TrackDefinition track)
    {
        if (URLManager.GatekeeperURL is not null && !IsWaiting)
        {
            m_isHost = true;
            SessionManager.Instance!.StartSessionCreateLobby(track.SceneName, Address);
            SessionManager.Instance.Lobby!.OnLobbyDetails += OnLobbyDetails;
        }
    }

    private void ShowRooms(LobbyInfo?[] rooms)
    {
        m_rooms.CleanUp();
        m_rooms.PopulateFilteredList(rooms);
    }

    private void Event_OnLobbyChosen(string room) => SessionManager.Instance!.JoinLobbyInSession(room);

    private void OnLobbyDetails(LobbyDetails details)
    {
        LobbyPlayer?[] players = details.Players ?? [];
        IsWaiting.Value = true;
        Details.Value = $"{details.Track}: {string.Join(", ", players.Select(player => player!.Name))}";
        if (m_isHost && players.Length == PlayersToStart)
        {
            SessionManager.Instance!.Lobby?.SendLobbyStartGame();
        }
    }

    private void Event_OnEnterLoading() => GameFlow.Instance!.StartRace(SessionManager.CurrentSession!.Track!.SceneName);

    /// <summary>The server hangs up itself once the race has been opened.</summary>
    private void Event_OnLobbyConnectionIssueOccurred()
    {
        if (SessionManager.CurrentSession is null)
        {
            Lose();
        }
    }

    private void Event_OnDisconnectWithNoReconnectIntent() => Lose();

    private void Lose()
    {
        ParentPage.Close();
        Dialogs.Ask(new DialogGeneralInformationParameters
        {
            m_title = StringTable.GetString(Strings.LABEL_ERROR_RACESERVER_CONNECTION_ISSUE),
            m_informationLabel = StringTable.GetString(Strings.BODY_ERROR_OFFLINE_INFO),
            m_positiveButtonLabel = StringTable.GetString(Strings.BUTTON_ERROR_RETRY),
            m_confirmationCallback = static () => MenuSystem.Instance.MoveToPage(MenuPageIdentifier.race_lobby),
        });
    }
}
