using Corvane.Race.Net;
using RaceServerAPI;

namespace Peers;

/// <summary>The ways into a race on a server.</summary>
internal static class Entrance
{
    public static void Enter(string url, string role)
    {
        SessionManager manager = SessionManager.Instance!;
        var player = new PlayerInformation { Name = role, PlayerLevel = 1 };
        if (role == "host")
        {
            manager.StartSessionCreateLobby(player, "dunmere_track_Easy_exported", url);
            manager.Lobby!.OnLobbyDetails += details =>
            {
                if (details.Players!.Length == 2)
                {
                    manager.Lobby.SendLobbyStartGame();
                }
            };
        }
        else if (role == "guest")
        {
            manager.StartSessionJoinLobby(player, list => manager.Lobby!.LobbyJoin(list.Entries![0]!.LobbyId!), url);
        }
        else
        {
            manager.StartSessionWithMatchMakingToken("race", role, url, default);
        }
    }
}
