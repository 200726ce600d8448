using Corvane.Screens.Developer;

namespace Corvane.App;

/// <summary>What developers have besides the game: keys with Ctrl, figures over the picture, and a list of the other games that run like this. In any other game there is nothing of it.</summary>
public static class DeveloperMode
{
    /// <summary>Begins it for a game that has begun.</summary>
    public static void Open(GameWindow window)
    {
        DeveloperTools.AreOpen = true;
        (Log.Enabled, Log.Filter) = (true, LogType.Log);                    // builds for players leave warnings out
        ProcessManager.GetSystem<QXLogHandler>()!.KeepsAllTypes = true;
        CardClock card = window.CardClock = new CardClock(window.Window.Gl);
        QXProfilerDataManager.Drawing = () => new DrawFigures(window.DrawTimes.Wait, window.DrawTimes.World, window.DrawTimes.Interface, card.Last, window.DrawnTriangles);
        Scenes.Load("s_developer", LoadMode.Additive);
    }
}
