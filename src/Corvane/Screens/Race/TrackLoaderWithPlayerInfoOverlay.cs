using Corvane.Data.Courses;
using Corvane.Data.Racing;
using Corvane.Localisation;
using Corvane.Meta.Leaderboards;
using Corvane.Race.Net;
using Corvane.Screens.Flow;
using Corvane.Screens.Lobby;
using Corvane.Screens.Profile;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Race;

/// <summary>Shows who races where while the race loads.</summary>
public sealed class TrackLoaderWithPlayerInfoOverlay : RaceCover
{
    private const float SlideOffVolume = 0.5f;

    private readonly SceneObject m_roster = null!;
    private readonly SessionPlayerView[] m_teamCards = [];
    private readonly SessionPlayerView[] m_rivalCards = [];
    private readonly SessionPlayerView[] m_soloModeRacers = [];
    private readonly QXSlideAnimator[] m_teamAreasToSlideOn = [];
    private readonly TrackDataView m_track = null!;
    private readonly QXAudioTypes m_slideOffSound;
    private TrackDefinition? m_pictured;

    /// <summary>The course has pictures of the place.</summary>
    public Bindable<bool> ShowsPlace { get; } = new();

    /// <summary>The place in which the course lies, and a stretch of the road.</summary>
    public Bindable<Sprite?> ZoneImage { get; } = new();

    public Bindable<Sprite?> TrackImage { get; } = new();

    public Bindable<string> ZoneName { get; } = new("");

    public Bindable<string> DifficultyName { get; } = new("");

    public Bindable<Colour> DifficultyTextColour { get; } = new(Colour.White);

    /// <summary>What kind of race it is and how long, or the time to beat in one against the clock.</summary>
    public Bindable<string> TrackFacts { get; } = new("");

    /// <summary>Otherwise everybody races for himself, or the player against the clock.</summary>
    public Bindable<bool> HasTeams { get; } = new();

    /// <summary>Somebody else takes part.</summary>
    public Bindable<bool> HasRivals { get; } = new();

    /// <summary>The page of the search shows who races whom first.</summary>
    protected override bool IsBusy => GameFlow.Instance!.RaceLoadingInProgress && !IsSearchOpen;

    protected override float DoneShare => LoadedShare;

    private static bool IsSearchOpen => OverlaySystem.Instance.IsOpen(OverlayPageIdentifier.matchmaking);

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        QXEventDispatch.RegisterInterest(EventNames.OnEnterLoaded, this);
        AtHide(() =>
        {
            QXEventDispatch.UnregisterAllInterests(this);
            m_roster.SetActive(false);
            ShowPlace(null);
        });
    }

    /// <summary>The game may end while the page is shown.</summary>
    protected override void OnDestroy() => QXEventDispatch.UnregisterAllInterests(this);

    protected override void OnCover()
    {
        if (SessionManager.CurrentSession is not { } session)
        {
            return;
        }
        bool namesRacers = !FirstRunFlow.Instance!.IsFirstRaceActive;           // whoever is new knows none of them
        m_roster.SetActive(true);
        m_track.SetUp(session.Track, null);
        ShowPlace(session.Track);
        TrackFacts.Value = FactsOf(session);
        HasRivals.Value = session.Players.Any(player => !player.IsFriendly);
        HasTeams.Value = namesRacers && session.RaceMode == RaceMode.Team2P;
        if (HasTeams)
        {
            Show(m_teamCards, session.Players.Where(player => player.IsFriendly));
            Show(m_rivalCards, session.Players.Where(player => !player.IsFriendly && !player.IsNeutral));
        }
        else
        {
            Show(m_soloModeRacers, namesRacers ? session.Players : []);
        }
    }

    protected override void OnFade()
    {
        QXUIEffectManager.Instance.OrNull()?.PlayAudioClip(m_slideOffSound, SlideOffVolume);
        Array.ForEach(m_teamAreasToSlideOn, static area => area.SlideOff());
    }

    /// <summary>Once the player sees the grid, the racers may come to it.</summary>
    protected override void OnFaded()
    {
        if (IsSearchOpen)
        {
            return;
        }
        base.OnFaded();
        if (GameFlow.Instance!.RaceInProgress)
        {
            QXEventDispatch.GenerateEvent(EventNames.OnRaceReadyToStart);
        }
    }

    /// <summary>This device is ready. In a race against others the rest may not be.</summary>
    private void Event_OnEnterLoaded()
    {
        if (HasRivals && SessionManager.CurrentSession is { IsLocalConnection: false })
        {
            LoadingText.Value = StringTable.GetString(Strings.LABEL_WAITING_FOR_PLAYER);
        }
    }

    /// <summary>The pictures are kept only while they are seen.</summary>
    private void ShowPlace(TrackDefinition? track)
    {
        if (track == m_pictured || SpriteProvider.Instance.OrNull() is not { } sprites)
        {
            return;
        }
        (ZoneImage.Value, TrackImage.Value) = (sprites.Acquire(track?.ZoneImage), sprites.Acquire(track?.TrackImage));
        sprites.Release(m_pictured?.ZoneImage);
        sprites.Release(m_pictured?.TrackImage);
        m_pictured = track;
        ShowsPlace.Value = ZoneImage.Value != null;
        if (track is not null)
        {
            DifficultyDefinition? difficulty = DifficultyDefinition.Get(track.Difficulty);
            (ZoneName.Value, DifficultyName.Value, DifficultyTextColour.Value) = (track.ZoneName, difficulty?.DifficultyName ?? "", difficulty?.DifficultyColour ?? Colour.White);
        }
    }

    /// <summary>A race of the league needs no name, nor does a run with a time to beat.</summary>
    private static string FactsOf(Session session)
    {
        int laps = session.Track?.LapCount ?? 0;
        string length = StringTable.GetString(Strings.LABEL_NUMBER_OF_LAPS, laps);
        if (session.RaceMode == RaceMode.TimeTrial1P && TimeToBeat.Get(session.RaceType, session.Track!.SceneName, laps) is { } best)
        {
            return $"{length} · {StringTable.GetString("LABEL_BEST_TIME", TimeFormatting.LocaliseTimeTrialRaceDuration(best))}";
        }
        string? kind = (session.RaceMode, session.RaceType) switch
        {
            (RaceMode.TimeTrial1P, _) => "LABEL_RACE_KIND_TIME_TRIAL",
            (_, RaceType.Practice) => "TITLE_PRACTICE_RACE",
            (_, RaceType.Private) => "TITLE_ROOM",
            _ => null,
        };
        return kind is null ? length : $"{StringTable.GetString(kind)} · {length}";
    }

    private static void Show(SessionPlayerView[] cards, IEnumerable<SessionPlayer> players)
    {
        using IEnumerator<SessionPlayer> each = players.GetEnumerator();
        foreach (SessionPlayerView card in cards)
        {
            bool isTaken = each.MoveNext();
            card.SceneObject.SetActive(isTaken);
            if (isTaken)
            {
                card.UpdateSessionPlayer(each.Current, each.Current.IsFriendlyDominant);
            }
        }
    }
}
