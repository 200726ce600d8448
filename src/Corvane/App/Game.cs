using Corvane.Backend.Player;
using Corvane.Backend.Requests;
using Corvane.Data;
using Corvane.Platform;
using Corvane.Screens.Flow;
using Corvane.Ui.Binding;
using Corvane.Ui.Framework;
using Languages = Tarvo.Enums.Languages;

namespace Corvane.App;

/// <summary>Sets the game up on a host: its names, definitions and scenes. What draws, sounds and reads devices comes on top.</summary>
public static class Game
{
    /// <summary>Loads the game on the current host. With menus, it runs on until the first page is there.</summary>
    public static void Load(bool menus = true)
    {
        OpenContent();
        RESTQueue.Reset();
        RESTClient.SetRESTMode(RESTClient.RESTMode.Offline);
        StateServerApi.LoginResult login = ShippedData.Login(nameof(Languages.EnglishUS));
        try
        {
            DataManager.InitialiseDataFromLoginResult(login);
        }
        catch (Exception failure) when (failure is IndexOutOfRangeException or InvalidDataException or ArgumentException or NullReferenceException)
        {
            throw new DamagedContentException(ShippedData.FindDamaged(nameof(Languages.EnglishUS)), failure);
        }
        GameSystems.Register();
        Scenes.Source = new GameScenes();
        ConditionalOutput.Initialise();
        DamagedContentException.Guard("s_common", () => Scenes.Load("s_common"));
        PlayerStateManager.Instance!.RefreshFromAccountState(login.State!);
        if (menus)
        {
            QXEventDispatch.GenerateEvent("InitialGameLoadComplete");
            while (MenuSystem.Instance.IsTransitioning)
            {
                GameHost.Current!.RunFrame(1 / 60.0);
            }
        }
    }

    /// <summary>Makes the game's classes, names and assets known to its scene files.</summary>
    public static void OpenContent()
    {
        ProcessManager.ForceReset();
        GuiPageRegistry.Reset();
        MenuSystem.Reset();
        DialogSystem.Reset();
        OverlaySystem.Reset();
        Dialogs.Reset();
        Protocol.MessageDispatcher.LogError = failure => QXOutput.LogError(failure);
        Resources.Clear();
        ComponentTypes.Register(typeof(RoutineUtils).Assembly);
        ComponentTypes.Register(typeof(Game).Assembly);
        ISceneBinding.ClassFor = BindingUtils.ClassFor;
        TimeMachineBehaviour.Inputs = new Input.TimelineInputs();
        DamagedContentException.Guard("project.xml", () => ProjectFile.Load(Path.Combine(Paths.Shipped, "project.xml")));
        Sprite.RegisterFolder(Path.Combine(Paths.Shipped, "sprites"));
        AssetFolder.Register(Path.Combine(Paths.Shipped, "assets"));
        Model.Register(Path.Combine(Paths.Shipped, "meshes"));
        SoundFolder.Register(Path.Combine(Paths.Shipped, "sounds"));
    }
}
