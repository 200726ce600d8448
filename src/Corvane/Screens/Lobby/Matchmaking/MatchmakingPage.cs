using System.Collections;
using System.Globalization;
using Corvane.Backend.Player;
using Corvane.Data.Courses;
using Corvane.Data.Racing;
using Corvane.Localisation;
using Corvane.Meta.Roster;
using Corvane.Race.Net;
using Corvane.Screens.Flow;
using Corvane.Ui.Feedback;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Lobby;

/// <summary>Covers the menus while a race against others is sought, then shows who races whom.</summary>
public sealed class MatchmakingPage : GuiPageContent<MatchmakingPageParameters>
{
    private readonly Matchmaker m_matchMaker = null!;
    private readonly Image[] m_ownKarts = [];
    private readonly Image[] m_rivalShapes = [];
    private readonly Image[] m_rivalKarts = [];
    private readonly Image[] m_powerUps = [];

    /// <summary>How long the rivals are seen before the course is, in real seconds; it loads meanwhile.</summary>
    private readonly float m_secondsForRivals = 1.8f;
    private MatchmakingPageParameters m_pageParameters = null!;

    public Bindable<bool> IsFound { get; } = new();

    /// <summary>The race is against others, not against the clock.</summary>
    public Bindable<bool> HasRivals { get; } = new();

    public Bindable<string> PlayerName { get; } = new();

    public Bindable<string> PlayerTrophies { get; } = new();

    public Bindable<string> RivalName { get; } = new();

    public Bindable<string> RivalTrophies { get; } = new();

    /// <summary>Where the race takes place, how hard and how long it is.</summary>
    public Bindable<string> Course { get; } = new();

    public Bindable<Sprite?> CourseMap { get; } = new();

    public override void ShowComplete(GuiPageParameters? parameters)
    {
        if (MatchMakingManager.AwaitingMatch)
        {
            m_matchMaker.CanNowCancel();
        }
    }

    protected override void OnShow(MatchmakingPageParameters parameters)
    {
        m_pageParameters = parameters;
        (IsFound.Value, HasRivals.Value) = (false, RaceModeDefinition.Get(parameters.Metadata.RaceMode)!.Teams > 1);
        CoverMenus();
        QXEventDispatch.RegisterInterest(EventNames.OnEnterLoading, this);
        AtHide(() => QXEventDispatch.UnregisterAllInterests(this));
        m_matchMaker.Initialise(LeaveMatchMakingFlow, parameters.Metadata);
        AtHide(m_matchMaker.Uninitialise);
        QXEventDispatch.GenerateEvent(EventNames.OnMatchMakingStarted);
        ShowOwnTeam();                                                      // the search goes on, and can be left, whatever of that cannot be shown
    }

    /// <summary>Pictures of karts take a moment each, so that one comes in a frame.</summary>
    private static IEnumerator ShowKarts(Image[] places, IEnumerable<Characters> drivers, Func<Characters, Sprite?> take)
    {
        Array.ForEach(places, static place => place.SceneObject.SetActive(false));
        foreach ((Image place, Characters driver) in places.Zip(drivers))
        {
            place.Sprite = take(driver);
            place.SceneObject.SetActive(true);
            yield return null;
        }
    }

    private static string Format(int number) => number.ToString("n0", CultureInfo.CurrentCulture);

    private void ShowOwnTeam()
    {
        LocalPlayerState player = PlayerStateManager.Instance!.LocalPlayerState;
        (PlayerName.Value, PlayerTrophies.Value) = (player.PlayerName, Format(player.GetResourceAmount(Tarvo.Enums.Resources.Trophies)));
        int drivers = RaceModeDefinition.Get(m_pageParameters.Metadata.RaceMode)!.CharactersPerTeam;
        Characters[] team = [.. CharactersManager.Instance!.GetCachedCharacterSlots(CharactersManager.PlayerLoadout).Take(drivers).Select(slot => slot.Character)];
        GlimletManager.CachedGlimletSlot[] powerUps = GlimletManager.Instance!.GetActiveCachedGlimletSlots();
        for (int i = 0; i < m_powerUps.Length; i++)
        {
            m_powerUps[i].Sprite = GlimletManager.GetRaceSpriteFor(powerUps[i].Glimlet);
        }
        StartRoutine(ShowKarts(m_ownKarts, team, KartPortraits.GetFromLeft));
        StartRoutine(ShowKarts(m_rivalShapes, CharactersManager.Instance.ClientVisibleCharacterIDs.Except(team).Take(drivers), KartPortraits.GetShape));
    }

    private void LeaveMatchMakingFlow(MatchMakingAgent.SearchEnd reason)
    {
        QXEventDispatch.GenerateEvent(EventNames.OnMatchMakingStopped);
        m_matchMaker.Uninitialise();
        ParentPage.Close();
        if (reason == MatchMakingAgent.SearchEnd.Refused)
        {
            FeedbackMessageDispatcher.GenerateGeneralFeedbackMessage(StringTable.GetString("BODY_MATCH_REFUSED"), pushMessageToFront: true);
        }
        else if (reason == MatchMakingAgent.SearchEnd.RaceServerLost)
        {
            AppFlow.Instance!.EnterErrorState(new DialogGeneralInformationParameters
            {
                m_title = StringTable.GetString(Strings.LABEL_ERROR_RACESERVER_CONNECTION_ISSUE),
                m_informationLabel = StringTable.GetString(Strings.BODY_ERROR_OFFLINE_INFO),
                m_positiveButtonLabel = StringTable.GetString(Strings.BUTTON_ERROR_RETRY),
            });
        }
    }

    private void Event_OnEnterLoading()
    {
        QXEventDispatch.GenerateEvent(EventNames.OnMatchMakingCompleted);
        StartRoutine(GiveWay());
    }

    /// <summary>The race waits until the page has gone, whether or not the rivals could be shown.</summary>
    private IEnumerator GiveWay()
    {
        if (HasRivals)
        {
            yield return StartRoutine(ShowRivals());
        }
        ParentPage.Close();
    }

    private IEnumerator ShowRivals()
    {
        TrackDefinition track = SessionManager.CurrentSession!.Track!;
        Course.Value = $"{track.TrackName} · {TrackDataView.PlaceOf(track)} · {StringTable.GetString(Strings.LABEL_NUMBER_OF_LAPS, track.LapCount)}";
        CourseMap.Value = TrackMaps.Get(track);
        SessionPlayer[] rivals = [.. SessionManager.CurrentSession!.Players.Where(player => !player.IsFriendly)];
        (RivalName.Value, RivalTrophies.Value) = (rivals.FirstOrDefault()?.Name ?? "", Format(rivals.FirstOrDefault()?.Trophies ?? 0));
        yield return ShowKarts(m_rivalKarts, rivals.Select(player => player.CharacterId), driver => KartPortraits.GetFromRight(driver, rivals.First(player => player.CharacterId == driver).CarParts.Parts));
        IsFound.Value = true;
        QXUIEffectManager.Instance.OrNull()?.PlayAudioClip(QXAudioTypes.CardUse);
        yield return new WaitForRealSeconds(m_secondsForRivals);
    }
}
