using Corvane.Race.Net;

namespace Peers;

/// <summary>The ways into a race on a server.</summary>
internal static class Entrance
{
    public static void Enter(string url, string role)
    {
        SessionManager manager = SessionManager.Instance!;
        if (role == "host")
        {
            manager.StartSessionCreateLobby("dunmere_track_Easy_exported", url);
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
            manager.StartSessionJoinLobby(list => manager.JoinLobbyInSession(list.Entries![0]!.LobbyId!), url);
        }
        else
        {
            manager.StartSessionWithMatchMakingToken("race", role, url, default);
        }
    }
}
