using System.Collections;
using Corvane.Data.Courses;
using Corvane.Data.Racing;
using Corvane.Localisation;
using Corvane.Meta.Leaderboards;
using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Corvane.Race.Track;
using Corvane.Screens.Flow;
using Corvane.Screens.Lobby;
using Corvane.Screens.Profile;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Race;

/// <summary>Covers the screen while a race is loaded or unloaded: who races where, how far it is, and a piece of advice.</summary>
public sealed class TrackLoaderWithPlayerInfoOverlay : Component
{
    /// <summary>Seconds in which the menus are seen again.</summary>
    private const float FadeSeconds = 0.25f;
    private const float SlideOffVolume = 0.5f;

    /// <summary>In this time the bar comes two thirds of its way by itself, since what is loaded tells of itself only at its end.</summary>
    private const float CreepSeconds = 1.6f;

    /// <summary>Once all is there the bar comes to its end before the screen fades.</summary>
    private const float FillSeconds = 0.15f;

    private readonly CanvasGroup m_group = null!;
    private readonly SceneObject m_roster = null!;
    private readonly SessionPlayerView[] m_teamCards = [];
    private readonly SessionPlayerView[] m_rivalCards = [];
    private readonly SessionPlayerView[] m_soloModeRacers = [];
    private readonly TrackDataView m_track = null!;
    private readonly RectTransform m_progress = null!;
    private readonly Text m_advice = null!;
    private readonly string[] m_advices = [];

    /// <summary>The same for the racers on the grid, with a sound as they come.</summary>
    private readonly float m_fadeOutTimeSeconds = 0.4f;
    private readonly QXAudioTypes m_slideOffSound;
    private int m_nextAdvice;
    private float m_shownProgress;
    private bool m_isCovering;
    private bool m_isLoading;
    private GuiPage? m_held;
    private TrackDefinition? m_pictured;

    /// <summary>What the player waits for.</summary>
    public Bindable<string> LoadingText { get; } = new("");

    /// <summary>On the way into a race; the way out shows no place.</summary>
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

    /// <summary>The share of a race that is there.</summary>
    private static float LoadedShare =>
        (RaceManager.Instance == null ? 0 : 0.25f) + (TracksLoader.Instance.OrNull()?.CurrentTrack == null ? 0 : 0.45f) + (CharacterLoader.Instance.OrNull()?.CharacterLoadingComplete == true ? 0.3f : 0);

    /// <summary>The page of the search shows who races whom first.</summary>
    private static bool IsLoading => GameFlow.Instance!.RaceLoadingInProgress && !OverlaySystem.Instance.IsOpen(OverlayPageIdentifier.matchmaking);

    protected override void Start()
    {
        m_group.Alpha = 0;
        QXEventDispatch.RegisterInterest(EventNames.OnEnterLoaded, this);
        QXEventDispatch.RegisterInterest(EventNames.OnEnterStarting, this);
    }

    protected override void OnDestroy() => QXEventDispatch.UnregisterAllInterests(this);

    protected override void Update()
    {
        bool isLoading = IsLoading, isBusy = isLoading || GameFlow.Instance!.RaceEnding, covers = isBusy && !GameFlow.Instance!.IsWipeComing;
        if (covers && (!m_isCovering || isLoading != m_isLoading))
        {
            Cover(isLoading);
        }
        (m_isCovering, m_isLoading) = (covers, isLoading);
        m_group.BlocksRaycasts = isBusy;
        Hold(isBusy ? QXSelectableController.OpenPage : null);
        if (covers)
        {
            m_group.Alpha = 1;
            ShowProgress(Math.Max(Maths.Lerp(m_shownProgress, 1, 1 - MathF.Exp(-Time.UnscaledDelta / CreepSeconds)), Maths.Lerp(m_shownProgress, isLoading ? LoadedShare : 1 - LoadedShare, 0.3f)));
        }
        else if (m_group.Alpha > 0 && m_shownProgress < 1)
        {
            ShowProgress(Math.Min(1, m_shownProgress + (Time.UnscaledDelta / FillSeconds)));
        }
        else if (m_group.Alpha > 0)
        {
            bool isRace = GameFlow.Instance!.RaceInProgress;
            if (isRace && m_group.Alpha == 1)
            {
                QXUIEffectManager.Instance.OrNull()?.PlayAudioClip(m_slideOffSound, SlideOffVolume);
            }
            m_group.Alpha = Math.Max(0, m_group.Alpha - (Time.UnscaledDelta / (isRace ? m_fadeOutTimeSeconds : FadeSeconds)));
        }
        else
        {
            ShowPlace(null);
        }
    }

    /// <summary>Keeps keys from the page beneath, as pointers are, and gives back the one before: while a race loads, pages stay, and others may come.</summary>
    private void Hold(GuiPage? page)
    {
        if (!ReferenceEquals(page, m_held))
        {
            m_held.OrNull()?.SetCovered(false);
            m_held = page;
            page.OrNull()?.SetCovered(true);
        }
    }

    private void ShowProgress(float share)
    {
        m_shownProgress = share;
        m_progress.AnchorMax = new Vector2(Math.Max(0.06f, share), 1);
    }

    /// <summary>This device is ready. In a race against others the rest may not be.</summary>
    private void Event_OnEnterLoaded()
    {
        if (HasRivals && SessionManager.CurrentSession is { IsLocalConnection: false })
        {
            LoadingText.Value = StringTable.GetString(Strings.LABEL_WAITING_FOR_PLAYER);
        }
    }

    private void Event_OnEnterStarting() => StartRoutine(AnnounceRace());

    /// <summary>Once the player sees the grid, the racers may come to it.</summary>
    private IEnumerator AnnounceRace()
    {
        do
        {
            yield return null;
        }
        while (m_group.Alpha > 0 || OverlaySystem.Instance.IsOpen(OverlayPageIdentifier.matchmaking));
        if (GameFlow.Instance!.RaceInProgress)
        {
            QXEventDispatch.GenerateEvent(EventNames.OnRaceReadyToStart);
        }
    }

    /// <summary>Begins to cover the way out of a race, or the way in, which shows who takes part. Where one follows the other the advice stays to be read.</summary>
    private void Cover(bool isLoading)
    {
        m_shownProgress = 0;
        LoadingText.Value = StringTable.GetString(Strings.LABEL_LOADING_WITH_DOTS);
        if (!m_isCovering)
        {
            m_advice.Content = StringTable.GetString(m_advices[m_nextAdvice++ % m_advices.Length]);
        }
        m_roster.SetActive(isLoading);
        if (isLoading && SessionManager.CurrentSession is { } session)
        {
            m_track.SetUp(session.Track, null);
            ShowPlace(session.Track);
            TrackFacts.Value = FactsOf(session);
            HasRivals.Value = session.Players.Any(player => !player.IsFriendly);
            HasTeams.Value = session.RaceMode == RaceMode.Team2P;
            if (HasTeams)
            {
                Show(m_teamCards, session.Players.Where(player => player.IsFriendly));
                Show(m_rivalCards, session.Players.Where(player => !player.IsFriendly && !player.IsNeutral));
            }
            else
            {
                Show(m_soloModeRacers, session.Players);
            }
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
