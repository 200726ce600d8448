using System.Runtime.ExceptionServices;
using Corvane.Input.Mapping;
using Corvane.Meta;
using Corvane.Meta.Economy;
using Corvane.Platform;
using Corvane.Screens.Flow;
using Corvane.Ui.Binding;
using Corvane.Ui.Framework;

namespace Corvane.App;

/// <summary>Begins the game on a host. What draws, sounds and reads devices comes on top.</summary>
public static class Game
{
    /// <summary>Shows the game's face before anything else is loaded.</summary>
    private const string FirstScene = "s_preboot";

    /// <summary>The content that is being opened for the next game.</summary>
    private static Task? s_opening;

    /// <summary>Begins to open the content and to draw the first picture, while the window opens.</summary>
    /// <param name="height">Of the window.</param>
    public static void OpenAhead(int height) => s_opening = Task.Run(() => OpenContent(() => Resources.Find<Sprite>("title_picture")?.DrawAhead(height)));

    /// <summary>Makes the first picture as soon as the content that was opened ahead allows it.</summary>
    public static void MakeFirstPicture()
    {
        s_opening?.GetAwaiter().GetResult();
        OpenScenes();
        DamagedContentException.Guard(FirstScene, () => Scenes.Load(FirstScene));
    }

    /// <summary>Begins the game on the current host, whose frames do the rest.</summary>
    /// <param name="menus">The first page opens in the end. Without menus the game stands ready for races alone.</param>
    /// <param name="saves">What the player does is kept on this device. Otherwise everybody is a new player.</param>
    public static void Start(bool menus = true, bool saves = true)
    {
        if (Interlocked.Exchange(ref s_opening, null) is { } opening)
        {
            opening.GetAwaiter().GetResult();
        }
        else
        {
            OpenContent();
        }
        OpenScenes();
        ConditionalOutput.Initialise();
        DamagedContentException.Guard("s_boot", () => Scenes.Load("s_boot"));
        AppFlow.Instance!.OpensPages = menus;
        if (saves)
        {
            SaveKeeper.Open();
        }
    }

    /// <summary>Begins the game without a server, and runs it until it is ready: for tests and tools.</summary>
    public static void Load(bool menus = true, bool saves = false)
    {
        Start(menus, saves);
        AppFlow flow = AppFlow.Instance!;
        (flow.StaysOffline, flow.SkipsFirstRun) = (true, true);
        while (!flow.IsGameReady || MenuSystem.Instance.IsTransitioning)
        {
            GameHost.Current!.RunFrame(1 / 60.0);
            if (flow.Failure is { } failure)
            {
                ExceptionDispatchInfo.Throw(failure);
            }
        }
    }

    /// <summary>Makes the game's classes, names and assets known to its scene files.</summary>
    /// <param name="onSprites">Comes once the sprites are known, long before the rest.</param>
    public static void OpenContent(Action? onSprites = null) => DamagedContentException.Guard("content", () => Open(onSprites));

    private static void OpenScenes() => DamagedContentException.Guard("content", static () => Scenes.Source ??= new GameScenes());

    private static void Open(Action? onSprites)
    {
        ProcessManager.ForceReset();
        GuiPageRegistry.Reset();
        MenuSystem.Reset();
        DialogSystem.Reset();
        OverlaySystem.Reset();
        Dialogs.Reset();
        TimerManager.OnIntervalOneSecondEvent = null;                       // pages that were open as the last game ended still listen
        ResourceManager.UnfreezeAllResources();
        QXCurveAnimatedGraphic.CancelGlobalInputCooldown();
        Protocol.MessageDispatcher.LogError = failure => QXOutput.LogError(failure);
        Resources.Clear();
        Sprite.RegisterFolder(Path.Combine(Paths.Shipped, "sprites"));
        onSprites?.Invoke();
        ComponentTypes.Register(typeof(RoutineUtils).Assembly);
        ComponentTypes.Register(typeof(Game).Assembly);
        BindingUtils.Register();
        TimeMachineBehaviour.Inputs = new TimelineInputs();
        DamagedContentException.Guard("project.xml", () => ProjectFile.Load(Path.Combine(Paths.Shipped, "project.xml")));
        AssetFolder.Register(Path.Combine(Paths.Shipped, "assets"));
        Model.Register(Path.Combine(Paths.Shipped, "meshes"));
        SoundFolder.Register(Path.Combine(Paths.Shipped, "sounds"));
        VideoClip.RegisterFolder(Path.Combine(Paths.Shipped, "films"));
    }
}
