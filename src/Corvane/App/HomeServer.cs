using Corvane.Backend;
using Corvane.Platform;

namespace Corvane.App;

/// <summary>The server for which the program was started, and the player who plays there.</summary>
public sealed class HomeServer : IDisposable
{
    private readonly PlayerFolder m_player;

    private HomeServer(string url, PlayerFolder player)
    {
        m_player = player;
        URLManager.GatekeeperURL = new Uri(url.TrimEnd('/') + "/gatekeeper");
        QXDeviceAccount.SignIn(new GameCenterLocalPlayer(player.AccountId, player.Name));
        Paths.Writable = player.FolderPath;
    }

    /// <summary>Reads <c>server=URL players=FOLDER</c> and perhaps <c>player=NAME</c>; null when the program was started without a server, or the player is playing already.</summary>
    public static HomeServer? Find(string[] arguments)
    {
        if (Find("server") is not { } url || Find("players") is not { } players)
        {
            return null;
        }
        if (PlayerFolder.Open(players, Find("player")) is { } player)
        {
            return new HomeServer(url, player);
        }
        QXOutput.LogError($"Nobody is free to play in '{players}'");
        return null;

        string? Find(string name) => Array.Find(arguments, argument => argument.StartsWith(name + "=", StringComparison.Ordinal))?[(name.Length + 1)..];
    }

    public void Dispose() => m_player.Dispose();
}
