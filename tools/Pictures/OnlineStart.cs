using Corvane.App;
using Corvane.Backend;
using Corvane.Platform;
using Corvane.Screens.App;
using Corvane.Screens.Flow;
using Corvane.Ui.Framework;
using Engine;
using Server;

/// <summary>A server for one game that is looked at, with a new player.</summary>
internal static class OnlineStart
{
    /// <summary>Begins the game and runs frames until the player is at home, agreeing to what is asked.</summary>
    public static void Begin(Action runFrame)
    {
        GameServer server = Task.Run(() => GameServer.Start(Directory.CreateTempSubdirectory().FullName, seed: 1)).GetAwaiter().GetResult();
        Paths.Writable = Directory.CreateTempSubdirectory().FullName;
        QXDeviceAccount.SignIn("device", "Mika");
        URLManager.GatekeeperURL = new Uri(server.Url + "/gatekeeper");
        Game.Start();
        AppFlow.Instance!.SkipsFirstRun = true;
        while (!AppFlow.Instance.IsGameReady || MenuSystem.Instance.IsTransitioning)
        {
            Scenes.FindComponent<ConsentDialog>()?.Action_OnConfirmPressed();
            runFrame();
        }
    }
}
