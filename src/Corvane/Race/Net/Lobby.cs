using Corvane.Backend;
using Corvane.Backend.Player;
using Protocol;
using RaceServerAPI;

namespace Corvane.Race.Net;

/// <summary>Where players gather for a race of their own: opens a room on a track or finds one, and hears when its race begins.</summary>
/// <param name="type">What to do once the server answers.</param>
public sealed class Lobby(Lobby.LobbyType type)
{
    private readonly RaceServerAPI.Dispatcher m_dispatcher = new();
    private ConnectionBase? m_connection;

    /// <summary>Comes when somebody joins or leaves.</summary>
    public event Action<LobbyDetails>? OnLobbyDetails;

    public event Action<LobbyList>? OnLobbyList;

    /// <summary>Comes when the race is ready to be joined.</summary>
    public event Action<LobbyGameStartData>? OnLobbyGameStartData;

    public enum LobbyType { NONE, JoinLobby, CreateLobby }

    /// <summary>The track of a new room.</summary>
    public string CreateRoomTrack { get; set; } = "";

    public ConnectionBase? Connection => m_connection;

    /// <summary>Connects. A connection that is lost is not taken up again.</summary>
    public void Start(ConnectionBase connection)
    {
        m_dispatcher.OnLobbyList += list => OnLobbyList?.Invoke(list);
        m_dispatcher.OnLobbyDetails += details => OnLobbyDetails?.Invoke(details);
        m_dispatcher.OnLobbyGameStartData += start => OnLobbyGameStartData?.Invoke(start);
        m_connection = connection;
        connection.OnConnectionConnected += Connection_OnConnected;
        connection.OnConnectionMessage += Connection_OnMessage;
        connection.OnConnectionLost += Connection_OnLost;
        connection.OnConnectionFailed += Connection_OnLost;
        connection.Initialise();
        connection.Connect(isReconnecting: false);
    }

    public void Update() => m_connection?.UpdateConnection();

    public void Destroy()
    {
        m_connection?.ReleaseListeners();
        m_connection?.Destroy(abnormal: false);
    }

    /// <summary>Asks for the open rooms again; they come by <see cref="OnLobbyList"/>.</summary>
    public void LobbyGetList() => m_connection?.SendMessage(RaceServerAPI.LobbyGetList.GetEncodingInstance());

    public void LobbyJoin(string roomId)
    {
        LobbyJoin message = RaceServerAPI.LobbyJoin.GetEncodingInstance();
        (message.LobbyId, message.Player) = (roomId, DescribePlayer());
        m_connection?.SendMessage(message);
    }

    /// <summary>The room's host begins the race.</summary>
    public void SendLobbyStartGame() => m_connection?.SendMessage(LobbyStartGame.GetEncodingInstance());

    /// <summary>What the others in a room see of the player.</summary>
    private static PlayerInformation DescribePlayer()
    {
        LocalPlayerState player = PlayerStateManager.Instance!.LocalPlayerState;
        return new PlayerInformation
        {
            Name = player.PlayerName,
            Character = player.SelectedCharacter,
            PlayerId = AccountManager.AccountId,
            PlayerLevel = PlayerDataManager.GetPlayerLevel(),
            PlayerPowerups = [],
        };
    }

    private static bool Connection_OnLost(ConnectionBase.DisconnectionData data)
    {
        QXEventDispatch.GenerateEvent(EventNames.OnLobbyConnectionIssueOccurred);
        return false;
    }

    private void Connection_OnConnected()
    {
        if (type == LobbyType.CreateLobby)
        {
            LobbyCreate message = LobbyCreate.GetEncodingInstance();
            (message.Track, message.Player) = (CreateRoomTrack, DescribePlayer());
            m_connection!.SendMessage(message);
        }
        else if (type == LobbyType.JoinLobby)
        {
            LobbyGetList();
        }
    }

    private void Connection_OnMessage(byte[] data)
    {
        try
        {
            var buffer = new NetworkBuffer(data);
            m_dispatcher.Dispatch(buffer.readVarInt32(), ref buffer);
        }
        catch (Exception failure)
        {
            QXOutput.LogError(failure.Message);
        }
    }
}
