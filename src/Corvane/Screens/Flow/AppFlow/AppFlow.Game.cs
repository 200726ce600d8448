using System.Collections;
using Corvane.Data.Bundles;
using Corvane.Localisation;
using Corvane.Meta.Platform;
using Corvane.Meta.Tutorial;
using Corvane.Platform;
using Corvane.Screens.App;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Flow;

/// <summary>From the login to the first page.</summary>
public sealed partial class AppFlow
{
    /// <summary>Comes each time the game's services stand.</summary>
    public static FastAction? InitialGameLoadComplete { get; set; }

    /// <summary>Whether the menus open. Without them the game stands ready for races alone.</summary>
    public bool OpensPages { get; set; } = true;

    /// <summary>New players come to the first page like all others.</summary>
    public bool SkipsFirstRun { get; set; }

    /// <summary>Loads the game with the data that the login brought; a loading that is under way gives way.</summary>
    public void LoadGame() => LoadGame(forceFtue: false);

    /// <summary>Ends the game's services and makes them anew, with the player as it is; nothing while the game still loads.</summary>
    /// <param name="forceFtue">The player's first race comes again.</param>
    public void ReloadGame(bool forceFtue)
    {
        if (!IsGameReady)
        {
            return;
        }
        GameSystems.Shutdown();
        Broadcast(SystemAction.Shutdown);
        ProcessManager.UnregisterSystem<LegalPlugin>();
        LoadGame(forceFtue);
    }

    /// <summary>What the player should read once the first page is there: the id of a text, and a name that stands in it; null for nothing.</summary>
    public (string Text, string Name)? Notice { get; set; }

    /// <summary>Leads to the first page.</summary>
    public void FinishLoadGame()
    {
        if (OpensPages)
        {
            string home = GuiPageLoader.GetSceneFromID((int)MenuPageIdentifier.home_page);
            if (Scenes.Source!.IndexOf(home) < 0)
            {
                throw new DamagedContentException(home, new FileNotFoundException("it is missing"));
            }
            MenuPageIdentifier first = FirstRunFlow.AttemptFtue();
            MenuSystem.Instance.MoveToPage(first, replaceCurrent: true);
            if (first != MenuPageIdentifier.home_page)
            {
                MenuSystem.Instance.AddPageAtBase(MenuPageIdentifier.home_page);
            }
        }
        SetPhase(AppFlowPhase.GameReady);
        TellNotice();
    }

    /// <summary>Has the player read something, at once in the menus and otherwise after the race, or when the game is loaded.</summary>
    /// <param name="text">The id of the text.</param>
    /// <param name="name">What stands in it.</param>
    public void TellAtHome(string text, string name = "")
    {
        if (IsGameReady)
        {
            Tell("TITLE_ACTION_UNAVAILABLE", StringTable.GetString(text, name));
        }
        else
        {
            Notice = (text, name);
        }
    }

    /// <summary>Opens the menus in a game that was loaded without them.</summary>
    public void OpenMenus()
    {
        OpensPages = true;
        FinishLoadGame();
    }

    private void TellNotice()
    {
        if (Notice is { } notice)
        {
            Notice = null;
            TellAtHome(notice.Text, notice.Name);
        }
    }

    private void LoadGame(bool forceFtue)
    {
        StopRoutine(m_gameFlow);
        m_gameFlow = StartRoutine(LoadGameRoutine(forceFtue));
    }

    /// <summary>Events may need bundles that do not come with the game: a login says where they are.</summary>
    private static void TakeBundlesUrl() => AssetManager.Instance!.SetAutonomousBundlesUrl(ProcessManager.GetSystemSafe<ClientSettingsManager>()?
        .GetSettingAsString(ClientSettingsGroupTypes.ConnectionSettings, ClientSettingsTypes.AutonomousBundleURL) ?? "");

    private IEnumerator LoadGameRoutine(bool forceFtue)
    {
        AppLoadingPage.NextLoadingStep();
        SetPhase(AppFlowPhase.GameLoading);
        GameSystems.Register();
        TakeBundlesUrl();
        m_wait.For(GameScene);
        yield return LoadSceneAsync(GameScene);
        m_wait.For("the tutorial");
        while (FTUEManager.Instance is not { IsReady: true })
        {
            yield return null;
        }
        if (forceFtue)
        {
            FTUEManager.Instance.ExitCurrentPhase();
            FTUEManager.Instance.SetPhaseOverride(FTUEPhase.FirstRace);
        }
        ProcessManager.ProcessSystemAction(SystemAction.Initialise);
        AppLoadingPage.NextLoadingStep();
        m_wait.Over();
        QXEventDispatch.GenerateEvent(EventNames.InitialGameLoadComplete);
        InitialGameLoadComplete.Invoke();

        SetPhase(AppFlowPhase.FirstRunFlow);
        bool isSettled = false;
        ProcessManager.GetSystemOrCreate<LegalPlugin>().RunGameLegalFlow(requireReconsent: false, () => isSettled = true);
        while (!isSettled)
        {
            yield return null;
        }
        if (OpensPages)
        {
            m_wait.For("the first pages");
            yield return GuiInitializer.Instance!.OpenGuiPages();           // they load while the loading page still comes in
            m_wait.Over();
        }
        m_needsLogin = false;
        ReturnToServers();
        if (OpensPages && !SkipsFirstRun)
        {
            yield return FirstRunFlow.Instance!.RunFirstTimeFlow(forceFtue);
        }
        if (!FirstRunFlow.Instance!.IsFirstRaceActive && !EndFirstStart())
        {
            FinishLoadGame();
        }
    }
}
