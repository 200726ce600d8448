using Corvane.Localisation;
using Corvane.Race.Net;
using Corvane.Race.Presentation;
using Corvane.Screens.Race;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Flow;

public sealed partial class AppFlow
{
    /// <summary>The text that tells why a race did not begin, until the player has read it.</summary>
    private string? m_raceFailure;

    /// <summary>The latest race was one of the player's own making, which it may want to change for the next one.</summary>
    private bool m_wasPractice;

    protected override void Awake()
    {
        base.Awake();
        QXEventDispatch.RegisterInterest("OnStartRaceCountdown", this);
        QXEventDispatch.RegisterInterest("OnRaceLoadingFailed", this);
        QXEventDispatch.RegisterInterest("OnRaceServerLost", this);
        QXEventDispatch.RegisterInterest("OnTrackUnloadingFinished", this);
        QXEventDispatch.RegisterInterest("OnRaceRewardReceived", this);
        MenuSystem.Instance.OnGUIPageOpened += ShowLateReward;
    }

    protected override void OnDestroy()
    {
        QXEventDispatch.UnregisterAllInterests(this);
        GameSystems.Shutdown();
        base.OnDestroy();
    }

    /// <summary>The race is there: nothing of the menus is left over it. After a pause there is nothing to take away.</summary>
    private void Event_OnStartRaceCountdown(bool fixedTime)
    {
        if (fixedTime)
        {
            return;
        }
        Dialogs.Hold();
        m_wasPractice = SessionManager.CurrentSession is not { IsLocalConnection: false };
        DialogSystem.Instance.CloseAllPages(UISystemClosureReason.AppRestartClose);
        MenuSystem.Instance.CloseAllPages(UISystemClosureReason.AppRestartClose);
        GuiBackgroundManager.Instance.OrNull()?.SetBackgroundActive(GuiBackgroundManager.Active.None);
    }

    private void Event_OnRaceRewardReceived()
    {
        if (MenuSystem.Instance.CurrentPage is { } page)
        {
            ShowLateReward(page);
        }
    }

    /// <summary>What the server tells after the race was left is shown as soon as the player is at home.</summary>
    private static void ShowLateReward(MenuPage page)
    {
        if (page.SceneName == GuiPageLoader.SceneOf(MenuPageIdentifier.home_page) && !GameFlow.Instance!.RaceFlowInProgress && RaceRewardFlow.Instance.OrNull()?.TakeReward() is { } reward)
        {
            MenuSystem.Instance.MoveToPage(MenuPageIdentifier.race_reward, reward);
        }
    }

    private void Event_OnRaceLoadingFailed(string message) => m_raceFailure = "BODY_ERROR_RACE_LOADING";

    private void Event_OnRaceServerLost() => m_raceFailure = "LABEL_ERROR_RACESERVER_CONNECTION_ISSUE";

    private void Event_OnTrackUnloadingFinished()
    {
        if (!OpensPages || !IsGameReady || GameFlow.Instance!.RacesAgain)
        {
            return;
        }
        Dialogs.Release();
        MusicManager.Instance.OrNull()?.PlayMenuMusic();
        if (MenuSystem.Instance.Empty)
        {
            RaceRewardPageParameters? reward = RaceRewardFlow.Instance.OrNull()?.TakeReward();
            MenuPageIdentifier page = reward is not null ? MenuPageIdentifier.race_reward : m_wasPractice ? MenuPageIdentifier.lobby_setup : MenuPageIdentifier.home_page;
            MenuSystem.Instance.MoveToPage(page, reward);
            if (page != MenuPageIdentifier.home_page)
            {
                MenuSystem.Instance.AddPageAtBase(MenuPageIdentifier.home_page);
            }
        }
        if (m_raceFailure is { } reason)
        {
            m_raceFailure = null;
            Tell("TITLE_ERROR_GENERIC", StringTable.GetString(reason));
        }
    }
}
