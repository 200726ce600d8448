using Corvane.Localisation;
using Corvane.Meta.Adverts;
using Corvane.Platform;
using Corvane.Race.Net;
using Corvane.Race.Presentation;
using Corvane.Screens.Adverts;
using Corvane.Screens.App;
using Corvane.Screens.Home;
using Corvane.Screens.Lobby;
using Corvane.Screens.Race;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Flow;

public sealed partial class AppFlow
{
    /// <summary>The text that names a damaged file.</summary>
    private const string DamagedFile = "BODY_ERROR_DAMAGED";

    /// <summary>Damaged pages of which the player has been told.</summary>
    private readonly HashSet<int> m_missingPages = [];

    /// <summary>What tells why a race did not begin, until the player has read it.</summary>
    private string? m_raceFailure;

    protected override void Awake()
    {
        base.Awake();
        SupportedFramerate.IsLoading = IsLoadingOrBuilding;
        QXEventDispatch.RegisterInterest(EventNames.OnStartRaceCountdown, this);
        QXEventDispatch.RegisterInterest(EventNames.OnRaceLoadingFailed, this);
        QXEventDispatch.RegisterInterest(EventNames.OnRaceServerLost, this);
        QXEventDispatch.RegisterInterest(EventNames.OnTrackUnloadingFinished, this);
        QXEventDispatch.RegisterInterest(EventNames.OnRaceResultUpdateReceived, this);
        MenuSystem.Instance.OnGUIPageOpened += GoOnFromHome;
        MenuSystem.Instance.OnGUIPageOpened += ShowWhatIsDue;
        MenuSystem.Instance.OnNothingToShow += EndWithoutPage;
        GuiPageRegistry.Instance.OnMissing += TellMissingPage;
    }

    protected override void OnDestroy()
    {
        QXEventDispatch.UnregisterAllInterests(this);
        GameSystems.Shutdown();
        base.OnDestroy();
    }

    private bool IsLoadingOrBuilding() => GetPhase < AppFlowPhase.FirstRunFlow || GameFlow.Instance is { RaceLoadingInProgress: true } or { RaceEnding: true } || MenuSystem.Instance.IsTransitioning;

    /// <summary>The race is there: nothing of the menus is left over it. After a pause there is nothing to take away.</summary>
    private void Event_OnStartRaceCountdown(bool fixedTime)
    {
        if (fixedTime)
        {
            return;
        }
        Dialogs.Hold();
        DialogSystem.Instance.CloseAllPages(UISystemClosureReason.AppRestartClose);
        MenuSystem.Instance.CloseAllPages(UISystemClosureReason.AppRestartClose);
        GuiBackgroundManager.Instance.OrNull()?.SetBackgroundActive(GuiBackgroundManager.Active.None);
    }

    /// <summary>Where no page is left, nobody can go on; only loading does so by itself.</summary>
    private void EndWithoutPage(int page)
    {
        if (page != (int)MenuPageIdentifier.app_loading)
        {
            OnFailed(new DamagedContentException(GuiPageLoader.GetSceneFromID(page), new InvalidDataException("it shows no page")));
        }
    }

    /// <summary>
    /// Whoever has pressed something that leads to a damaged page learns why nothing comes. Once is enough, since some pages come by themselves; only a race has to
    /// be left each time.
    /// </summary>
    private void TellMissingPage(int page, Exception why)
    {
        bool isOfRace = page is (int)OverlayPageIdentifier.battle_roster or (int)OverlayPageIdentifier.race_HUD or (int)OverlayPageIdentifier.race_positions;
        if (!m_missingPages.Add(page) && !isOfRace)
        {
            return;
        }
        string scene = GuiPageLoader.GetSceneFromID(page);
        bool wouldTell = page is (int)DialogPageIdentifier.general_information or (int)OverlayPageIdentifier.error;
        bool isStepOfStart = page != (int)MenuPageIdentifier.app_loading && Enum.IsDefined((MenuPageIdentifier)page) && MenuSystem.Instance.IsPageInStack((int)MenuPageIdentifier.app_loading);
        if (wouldTell || isStepOfStart)
        {
            OnFailed(new DamagedContentException(scene, why));
            return;
        }
        if (isOfRace)
        {
            GameFlow.Instance!.LeaveRace(goToRewards: page == (int)OverlayPageIdentifier.race_positions);
        }
        Tell("TITLE_ERROR_GENERIC", StringTable.GetString(DamagedFile, scene));
    }

    private void Event_OnRaceResultUpdateReceived()
    {
        if (MenuSystem.Instance.CurrentPage is { } page)
        {
            GoOnFromHome(page);
        }
    }

    /// <summary>What the server tells after the race was left is shown as soon as the player is at home; then comes what the player has asked for in the results.</summary>
    private static void GoOnFromHome(MenuPage page)
    {
        if (page.Identifier != nameof(MenuPageIdentifier.home_page) || GameFlow.Instance!.RaceFlowInProgress || OverlaySystem.Instance.IsOpen(OverlayPageIdentifier.matchmaking))
        {
            return;
        }
        if (RaceRewardPageParameters.TakeLatest() is { } reward)
        {
            MenuSystem.Instance.MoveToPage(MenuPageIdentifier.race_reward, reward);
        }
        else if (GameFlow.Instance.WishAtHome is { } wish)
        {
            GameFlow.Instance.WishAtHome = null;
            wish();
        }
    }

    /// <summary>What has to wait for something else after a race is asked as soon as the player is at home.</summary>
    private void ShowWhatIsDue(MenuPage page)
    {
        if (page.Identifier == nameof(MenuPageIdentifier.home_page))
        {
            ShowWhatIsDue();
        }
    }

    /// <summary>After a race there may be something else to ask the player: one thing at a time.</summary>
    private static void ShowWhatIsDue()
    {
        if (SessionManager.LastRace is not { Run.RunHasEnded: true } race || !race.ShowOnce(LastRace.Part.WhatIsDue))
        {
            return;
        }
        if (!InterstitialManager.TryShowInterstitial(InterstitialSlot.PostResult, null) && ProcessManager.GetSystemSafe<AppRatingManager>()?.TryShowAppRating() != true)
        {
            ProcessManager.GetSystemSafe<AnalyticsConsent>()?.TryTriggerConsentFlow(forceRetry: false);
        }
        ProcessManager.GetSystemSafe<AdvertManager>()?.GameLoopComplete();
    }

    /// <summary>Another course may do, unless what all races need is damaged.</summary>
    private void Event_OnRaceLoadingFailed(Exception failure) =>
        m_raceFailure = failure is DamagedContentException damage ? StringTable.GetString(DamagedFile, damage.File) : StringTable.GetString("BODY_ERROR_RACE_LOADING");

    private void Event_OnRaceServerLost() => m_raceFailure = StringTable.GetString("LABEL_ERROR_RACESERVER_CONNECTION_ISSUE");

    private void Event_OnTrackUnloadingFinished()
    {
        if (FirstRunFlow.Instance!.IsFirstRaceActive)
        {
            FirstRunFlow.Instance.OnRaceUnloaded(wasThere: m_raceFailure is null);
            if (!GameFlow.Instance!.RacesAgain && GetPhase == AppFlowPhase.FirstRunFlow)
            {
                SetPhase(AppFlowPhase.GameReady);
            }
        }
        if (GameFlow.Instance!.RacesAgain || EndFirstStart())
        {
            return;
        }
        if (!OpensPages || !IsGameReady || EndIfServersFailed())
        {
            return;
        }
        Dialogs.Release();
        // a first race that could not be loaded leaves the page before it, which leads nowhere any more
        bool isAtStart = MenuSystem.Instance.CurrentPageID is (int)MenuPageIdentifier.app_loading or (int)MenuPageIdentifier.first_boot_setup;
        if (MenuSystem.Instance.Empty || isAtStart)
        {
            RaceRewardPageParameters? reward = RaceRewardPageParameters.TakeLatest();
            if (reward is { ShowsGains: true } && HomeNews.IsWorthTheWay)
            {
                GameFlow.Instance!.WishAtHome = null;                       // whoever wanted another race before the server had told did not know what waits at home
            }
            if (reward is null)
            {
                MusicManager.Instance?.PlayMenuMusic();
            }
            else
            {
                MusicManager.Instance?.PlayPostRaceMusic();                 // until home is shown
            }
            MenuPageIdentifier page = reward is not null ? MenuPageIdentifier.race_reward : GameFlow.Instance.PageAfterRace;
            page = page == MenuPageIdentifier.home_page ? FirstRunFlow.AttemptFtue() : page;
            bool leadsToRoom = page == MenuPageIdentifier.lobby_setup && ProcessManager.GetSystem<PrivateRaceManager>()!.Cache.Lobby is not null;
            if (page == MenuPageIdentifier.home_page && !isAtStart && GameFlow.Instance.WishAtHome is null)
            {
                ShowWhatIsDue();                                            // a question comes before home, not over it
            }
            bool isAsked = !isAtStart && !MenuSystem.Instance.Empty;
            if (!isAsked)
            {
                MenuSystem.Instance.MoveToPage(page, leadsToRoom ? new LobbyFlowParameters() : reward, replaceCurrent: isAtStart);
            }
            if (isAsked || page != MenuPageIdentifier.home_page)
            {
                MenuSystem.Instance.AddPageAtBase(MenuPageIdentifier.home_page);
            }
        }
        else
        {
            MusicManager.Instance?.ResumeMenuMusic();                       // the page is still there from which a race was to begin
        }
        if (m_raceFailure is { } reason)
        {
            m_raceFailure = null;
            Tell("TITLE_ERROR_GENERIC", reason);
        }
        TellNotice();                                                       // a new player comes home by the first race
        if (m_needsUpdate)
        {
            EnterForceUpdateState();
        }
    }
}
