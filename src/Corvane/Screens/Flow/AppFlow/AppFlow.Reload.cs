using System.Collections;
using Corvane.Backend.Requests;
using Corvane.Data.Bundles;
using Corvane.Meta.Economy;
using Corvane.Platform;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Flow;

/// <summary>Begins the game anew without ending the program: what belongs to the player and to the interface goes and comes again.</summary>
public sealed partial class AppFlow
{
    private readonly AppFlowTransitions m_appFlowTransitions = null!;

    /// <summary>Begins anew; nothing while the game still loads, or does so already.</summary>
    public void ReloadApp()
    {
        if (GetPhase is >= AppFlowPhase.FirstRunFlow and < AppFlowPhase.Quitting)
        {
            Begin(ReloadAppRoutine());
        }
    }

    /// <summary>Begins anew with the servers. The player is asked for consent again if there is none.</summary>
    public void ReloadAppWithConsentPrompt()
    {
        QXOutput.Breadcrumb("GoOnline");
        StaysOffline = false;
        AppState.SetFirstBootFTUECompleted();                               // whoever asks for the servers has seen the game
        if (!AppState.ConsentGiven)
        {
            AppState.UnsetConsent();
        }
        ReloadApp();
    }

    private IEnumerator ReloadAppRoutine()
    {
        QXOutput.Breadcrumb("ReloadApp");
        yield return m_appFlowTransitions.Cover();
        QXEventDispatch.GenerateEvent(EventNames.GameReloading);
        SetPhase(AppFlowPhase.AppUnloading);
        ProcessManager.GetSystemSafe<AnalyticsSessionManager>()?.ApplicationReload();
        yield return UnloadGame();
        yield return UnloadScene(InterfaceScene);
        AssetManager.Instance!.UnloadAllBundles(forceUnloadAll: false);
        Engine.Resources.UnloadUnused();
        LetPagesCome();
        yield return LoadAppRoutine();
        m_appFlowTransitions.ContinueTransition(AppFlowTransitions.Transition.ReloadApp, 0, null);
    }

    /// <summary>
    /// Steps that end everything that came with the login, in whatever state it is. The interface stays, so that a message can be shown, but no page comes until
    /// <see cref="LetPagesCome"/>: it would stand half there over the next game.
    /// </summary>
    private IEnumerator UnloadGame()
    {
        StopRoutine(m_gameFlow);
        FirstRunFlow.Instance!.AppReloading();
        m_wait.For("the race to end");
        GameFlow.Instance!.LeaveRace();
        while (GameFlow.Instance.RaceFlowInProgress)
        {
            yield return null;
        }
        (GameFlow.Instance.WishAtHome, m_raceFailure, m_serverFailure, m_needsUpdate) = (null, null, null, false);
        QXPropertyStore.SaveImmediate();
        GameSystems.Shutdown();
        Broadcast(SystemAction.Shutdown);
        ProcessManager.UnregisterSystem<LegalPlugin>();
        Dialogs.Hold();                                                     // a question that is open would come back at once
        OverlaySystem.Instance.FreezeSystem();
        DialogSystem.Instance.FreezeSystem();
        MenuSystem.Instance.FreezeSystem();
        OverlaySystem.Instance.CloseAndUnloadAll();
        DialogSystem.Instance.CloseAllPages(UISystemClosureReason.AppRestartClose);
        MenuSystem.Instance.CloseAllPages(UISystemClosureReason.AppRestartClose);
        GuiPageLoader.UnloadAllScenes(unloadPermanentScenes: true);
        RESTQueue.Reset();
        Dialogs.Forget();                                                   // also what the player was to hear of requests without an answer
        AppState.Shutdown();
        m_wait.For("the scenes to go");
        yield return UnloadScene(GameScene);
        yield return UnloadScene(AccountScene);
        TimeScaler.UnfreezeGame();
        ResourceManager.UnfreezeAllResources();                             // what stood still was the last player's
        m_wait.Over();
    }

    private static void LetPagesCome()
    {
        OverlaySystem.Instance.UnfreezeSystem();
        DialogSystem.Instance.UnfreezeSystem();
        MenuSystem.Instance.UnfreezeSystem();
    }

    /// <summary>What fails while it ends does not keep the rest from ending.</summary>
    private static void Broadcast(SystemAction action)
    {
        try
        {
            ProcessManager.ProcessSystemAction(action);
        }
        catch (Exception failure)
        {
            QXOutput.LogException(failure, null, action.ToString());
        }
    }
}
