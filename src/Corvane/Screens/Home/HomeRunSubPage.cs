using System.Collections;
using Corvane.Backend.Player;
using Corvane.Data.Courses;
using Corvane.Localisation;
using Corvane.Meta.Economy;
using Corvane.Meta.LiveEvents;
using Corvane.Meta.Progress;
using Corvane.Meta.Roster;
using Corvane.Race.Net;
using Corvane.Screens.Flow;
using Corvane.Screens.Garage;
using Corvane.Screens.Lobby;
using Corvane.Screens.Seasons;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Home;

/// <summary>What home shows: the player, what there is to do, and the ways into a race.</summary>
public sealed class HomeRunSubPage : SubPageContent
{
    /// <summary>The coins wait until their counter has slid in, and the trophies have left the place from which both fly.</summary>
    private const float SecondsBeforeCoins = 0.5f;

    /// <summary>When the first of them arrives.</summary>
    private const float SecondsUntilCoinsCount = SecondsBeforeCoins + 0.8f;

    private static bool s_playedIntroAnim;

    private readonly EngineEvent m_playIntro = new();
    private readonly TrophyChangeView m_trophyChange = null!;
    private readonly ViewTiersAndSeasonHeader m_standing = null!;
    private readonly EngineEvent m_showPostRaceParticles = new();
    private readonly MovingParticleTrigger m_coinsFly = null!;
    private readonly MovingParticleTrigger m_eventPointsFly = null!;
    private readonly TransitionVisualVariant m_practiceTransitionVariant = TransitionVisualVariant.CutoutDiagonal;
    private readonly TransitionVisualVariant m_garageTransitionVariant = TransitionVisualVariant.CutoutDiagonal;

    private readonly Transform m_privateRaceSubMenu = null!;
    private readonly Selectable m_privateRaceButton = null!;
    private readonly Selectable m_friendlyRace2P = null!;

    /// <summary>Coins that came while home was not seen.</summary>
    private int m_coinsDue;

    public Bindable<bool> AppOffline { get; } = new();

    /// <summary>The player is asked which race with friends it is to be. The race button rests meanwhile.</summary>
    public Bindable<bool> IsPrivateRaceSubMenuShown { get; } = new();

    /// <summary>The player does without the servers, though there are some.</summary>
    public Bindable<bool> CanGoOnline { get; } = new();

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        PracticeLoan.Close();
        FirstRunFlow.Instance!.IsHomeStillToCome = false;
        AppOffline.Value = AppFlow.Offline;
        CanGoOnline.Value = AppFlow.Offline && AppFlow.HasServers;
        ShowDriver();
        m_standing.Show();
        OverlaySystem.Instance.ShowPage(OverlayPageIdentifier.navigation);
        OverlaySystem.Instance.ShowPage(OverlayPageIdentifier.feedback_message);
        QXEventDispatch.RegisterInterest(EventNames.OnRaceResultUpdateReceived, this);
        QXEventDispatch.RegisterInterest(EventNames.PlayerStateIngestUpdateComplete, this);
        if (QXSelectableController.Instance.OrNull() is { } keys)
        {
            keys.OnSelect += CloseLeftSubMenu;
            AtHide(() => keys.OnSelect -= CloseLeftSubMenu);
        }
        ShowLastRace();
    }

    public override void ShowComplete(GuiPageParameters? parameters)
    {
        base.ShowComplete(parameters);
        StartRoutine(PreparePictures());
    }

    public override void OnHide(GuiPageParameters? parameters, UISystemClosureReason reason)
    {
        base.OnHide(parameters, reason);
        QXEventDispatch.UnregisterAllInterests(this);
        if (IsPrivateRaceSubMenuShown)
        {
            IsPrivateRaceSubMenuShown.Value = false;
            QXSelectableController.Instance.OrNull()?.TrackRecentlySubmittedSelectable(m_privateRaceButton);    // the way back ends there
        }
    }

    /// <summary>Looks for a race against others, as the events of the day want it.</summary>
    public void Action_OnRaceButtonPressed()
    {
        if (PlayerXPManager.Instance is not { IsLevelComing: true })
        {
            LeagueRace.Begin();                                             // else who presses on to a new level, or from one to the next, would be in a race
        }
    }

    public void Action_SelectPracticeRace() => MenuSystem.Instance.MoveToPage(m_practiceTransitionVariant, MenuPageIdentifier.lobby_setup);

    public void Action_TogglePrivateRaceSubMenu()
    {
        IsPrivateRaceSubMenuShown.Value = !IsPrivateRaceSubMenuShown;
        SetSelectedSceneObject(IsPrivateRaceSubMenuShown ? m_friendlyRace2P : m_privateRaceButton, forceSelection: false);
    }

    public void Action_SelectFriendlyRace2P() => MeetFriends(RaceMode.Team2P);

    public void Action_SelectFriendlyRace4P() => MeetFriends(RaceMode.Solo4P);

    /// <summary>A friend has opened a room and chosen which race it is to be.</summary>
    public void Action_JoinFriends() => MenuSystem.Instance.MoveToPage(TransitionVisualVariant.CutoutHorizontal, MenuPageIdentifier.create_join_lobby, new RoomCodeParameters());

    /// <summary>Leads to the parts of the kart that stands here.</summary>
    public void Action_GoToGarage()
    {
        Characters driver = CharactersManager.Instance!.GetCurrentCharacter();
        MenuSystem.Instance.MoveToPage(m_garageTransitionVariant, MenuPageIdentifier.car_parts, new CarPartsSelectParameters(driver));
        RoutineUtils.RunRoutine(CarPartPictures.TakeAhead(CarPartsSelectPage.GetParts(driver), driver));
    }

    public void Action_OpenSettings() => MenuSystem.Instance.MoveToPage(MenuPageIdentifier.settings);

    /// <summary>The first time that home is seen, what lies over the kart slides in.</summary>
    protected override void Start()
    {
        if (!s_playedIntroAnim)
        {
            s_playedIntroAnim = true;
            m_playIntro.Invoke();
        }
    }

    protected override void OnEnable() => ShowCoins();

    /// <summary>The game may end while home is shown.</summary>
    protected override void OnDestroy() => QXEventDispatch.UnregisterAllInterests(this);

    /// <summary>Whoever goes to the garage or looks for a course next does not wait for their pictures.</summary>
    private static IEnumerator PreparePictures()
    {
        TrackMaps.Prepare(TrackManager.OnOffer);
        foreach (Characters driver in CharactersManager.Instance!.ClientVisibleCharacterIDs)
        {
            DriverPortraits.Get(driver);
            yield return null;
            DriverPortraits.GetFace(driver);
            yield return null;
        }
    }

    private static void MeetFriends(RaceMode mode)
    {
        ProcessManager.GetSystem<PrivateRaceManager>()!.UIRaceMode = mode;
        MenuSystem.Instance.MoveToPage(TransitionVisualVariant.CutoutHorizontal, MenuPageIdentifier.create_join_lobby);
    }

    /// <summary>A press beside the question closes it, and so do keys that go on elsewhere.</summary>
    private void CloseLeftSubMenu(Selectable control) =>
        IsPrivateRaceSubMenuShown.Value &= ReferenceEquals(control, m_privateRaceButton) || control.Transform.IsChildOf(m_privateRaceSubMenu);

    private void ShowDriver() => ((ScrollingHomeHubPage)HubPage).Stage.Show(CharactersManager.Instance!.GetCurrentCharacter());

    /// <summary>Another driver, or another kart, may have been chosen on another device. Under another page home has no stage, and shows it anew afterwards.</summary>
    private void Event_PlayerStateIngestUpdateComplete()
    {
        if (IsActiveAndEnabled)
        {
            ShowDriver();
            m_standing.Show();
        }
    }

    /// <summary>A race that was left early ends while the player is at home. What else comes late has a page of its own, which leads back here.</summary>
    private void Event_OnRaceResultUpdateReceived()
    {
        if (MenuSystem.Instance.CurrentState == PageStackSystem<MenuPage>.State.Open)
        {
            ShowLastRace();
        }
    }

    /// <summary>Says once what the last race has changed. Who goes on to something else at once sees it on coming back.</summary>
    private void ShowLastRace()
    {
        if (GameFlow.Instance!.WishAtHome is not null || SessionManager.CachedSessionResults is not { ShouldPresent: true } results)
        {
            return;
        }
        results.ShouldPresent = false;
        if (results.TrophyDelta != 0)
        {
            m_trophyChange.Show(results.TrophyDelta);
        }
        if (results.TrophyDelta > 0)
        {
            m_showPostRaceParticles.Invoke();
        }
        if (EventManager.Instance.OrNull()?.GetEventInstances().Any(static one => one.StartOfRaceWasEnrolled && one.Score > one.StartOfRaceScore) == true)
        {
            m_eventPointsFly.SpawnParticles();
        }
        m_coinsDue = results.TicketDelta;
        ShowCoins();
    }

    private void ShowCoins()
    {
        if (m_coinsDue > 0 && IsActiveAndEnabled)
        {
            QXEventDispatch.GenerateEvent(EventNames.OnCoinsOnTheirWay, m_coinsDue, SecondsUntilCoinsCount);
            m_coinsDue = 0;
            StartRoutine(LetCoinsFly());
        }
    }

    /// <summary>They do not fly over a new league's celebration, or a search that has begun meanwhile.</summary>
    private IEnumerator LetCoinsFly()
    {
        yield return new WaitForRealSeconds(SecondsBeforeCoins);
        while (MenuSystem.Instance.CurrentPage is not { IsUsable: true })
        {
            yield return null;
        }
        m_coinsFly.SpawnParticles();
    }
}
