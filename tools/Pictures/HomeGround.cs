using Corvane.Backend;
using Corvane.Backend.Requests;
using Corvane.Platform;
using Engine;
using Server;

/// <summary>A server for one game that is looked at, with a new player.</summary>
internal static class HomeGround
{
    public static Task<GameServer> Start() => GameServer.Start(Directory.CreateTempSubdirectory().FullName, seed: 1);

    /// <summary>Logs in, and runs frames until that is done.</summary>
    public static void LogIn(GameServer server, Action runFrame)
    {
        Paths.Writable = Directory.CreateTempSubdirectory().FullName;
        QXDeviceAccount.SignIn("device", "Mika");
        URLManager.GatekeeperURL = new Uri(server.Url + "/gatekeeper");
        RESTClient.SetRESTMode(RESTClient.RESTMode.HTTP);
        ConnectionManager.Instance!.ConnectToGatekeeper(() => AccountManager.Instance!.RequestLogin());
        while (AccountManager.Instance!.Status != AccountManager.AccountManagerStatus.LoggedIn)
        {
            runFrame();
        }
    }
}
