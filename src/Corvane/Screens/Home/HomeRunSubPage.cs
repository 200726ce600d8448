using System.Collections;
using Corvane.Data.Courses;
using Corvane.Localisation;
using Corvane.Meta.Roster;
using Corvane.Meta.Tutorial;
using Corvane.Race.Net;
using Corvane.Screens.Flow;
using Corvane.Screens.Lobby;
using Corvane.Ui.Feedback;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Home;

/// <summary>What home shows: the player, what there is to do, and the ways into a race.</summary>
public sealed class HomeRunSubPage : SubPageContent
{
    private const float SecondsToSeeHome = 2;

    private readonly TrophyChangeView m_trophyChange = null!;
    private readonly EngineEvent m_showPostRaceParticles = new();
    private readonly TransitionVisualVariant m_practiceTransitionVariant = TransitionVisualVariant.CutoutDiagonal;

    public Bindable<bool> AppOffline { get; } = new();

    /// <summary>The player does without the servers, though there are some.</summary>
    public Bindable<bool> CanGoOnline { get; } = new();

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        PracticeLoan.Close();
        AppOffline.Value = AppFlow.Offline;
        CanGoOnline.Value = AppFlow.Offline && AppFlow.HasServers;
        ShowDriver();
        OverlaySystem.Instance.ShowPage(OverlayPageIdentifier.navigation);
        OverlaySystem.Instance.ShowPage(OverlayPageIdentifier.feedback_message);
        QXEventDispatch.RegisterInterest("OnRaceResultUpdateReceived", this);
        QXEventDispatch.RegisterInterest("CharacterSlotsUpdated", this);
        ShowLastRace();
    }

    public override void ShowComplete(GuiPageParameters? parameters)
    {
        base.ShowComplete(parameters);
        StartRoutine(PreparePictures());
        StartRoutine(LeadToPractice());
    }

    public override void OnHide(GuiPageParameters? parameters, UISystemClosureReason reason)
    {
        base.OnHide(parameters, reason);
        QXEventDispatch.UnregisterAllInterests(this);
    }

    /// <summary>Looks for a race against others, as the events of the day want it.</summary>
    public void Action_OnRaceButtonPressed() => LeagueRace.Begin();

    public void Action_SelectPracticeRace() => MenuSystem.Instance.MoveToPage(m_practiceTransitionVariant, MenuPageIdentifier.lobby_setup);

    public void Action_OpenSettings() => MenuSystem.Instance.MoveToPage(MenuPageIdentifier.settings);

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

    /// <summary>Whoever is about to meet others for the first time is shown, once, where one practises; who finds something else to do sooner, another time. Whoever has left the first race meets that again before.</summary>
    private IEnumerator LeadToPractice()
    {
        yield return new WaitForRealSeconds(SecondsToSeeHome);
        if (AppFlow.Offline || AppFlow.Instance!.SkipsFirstRun || !DialogSystem.Instance.Empty || MenuSystem.Instance is not { IsTransitioning: false, CurrentPageID: (int)MenuPageIdentifier.home_page })
        {
            yield break;
        }
        FTUEManager tutorial = FTUEManager.Instance!;
        if (!tutorial.IsPhaseComplete(FTUEPhase.FirstRace))
        {
            yield break;
        }
        tutorial.AttemptPhase(FTUEPhase.FirstLeagueRace260, out bool isFirstTime);
        if (isFirstTime && tutorial.GetPhaseStartedCount(FTUEPhase.FirstLeagueRace260) <= 1)
        {
            Action_SelectPracticeRace();
            FeedbackMessageDispatcher.GenerateGeneralFeedbackMessage(StringTable.GetString("FEEDBACK_PRACTICE_FIRST"), pushMessageToFront: true);
        }
    }

    private void ShowDriver() => ((ScrollingHomeHubPage)HubPage).Stage.Show(CharactersManager.Instance!.GetCurrentCharacter());

    /// <summary>Under another page home has no stage, and shows it anew afterwards.</summary>
    private void Event_CharacterSlotsUpdated()
    {
        if (IsActiveAndEnabled)
        {
            ShowDriver();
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

    /// <summary>Says once what the last race has changed.</summary>
    private void ShowLastRace()
    {
        if (SessionManager.LastRace is not { IsComplete: true, Type: not (RaceType.FTUE or RaceType.Practice) } race || !race.ShowOnce(LastRace.Part.TrophiesAtHome))
        {
            return;
        }
        int trophies = race.Run.TrophyGain;
        if (trophies != 0)
        {
            m_trophyChange.Show(trophies);
        }
        if (trophies > 0)
        {
            m_showPostRaceParticles.Invoke();
        }
    }
}
