using Corvane.Localisation;
using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Corvane.Race.Track;
using Corvane.Screens.Flow;
using Corvane.Screens.Garage;
using Corvane.Screens.Lobby;

namespace Corvane.Screens.Race;

/// <summary>Covers the screen while a race is loaded or unloaded: who races where, how far it is, and a piece of advice.</summary>
public sealed class TrackLoaderWithPlayerInfoOverlay : Component
{
    private const float FadeSeconds = 0.25f;

    private readonly CanvasGroup m_group = null!;
    private readonly SceneObject m_roster = null!;
    private readonly ViewCharacterState[] m_teamCards = [];
    private readonly ViewCharacterState[] m_rivalCards = [];
    private readonly TrackDataView m_track = null!;
    private readonly RectTransform m_progress = null!;
    private readonly Text m_advice = null!;
    private readonly string[] m_advices = [];
    private int m_nextAdvice;
    private float m_shownProgress;
    private bool m_isCovering;
    private bool m_isLoading;

    /// <summary>The share of the loading that is done, by what is there already.</summary>
    private static float Progress =>
        (RaceManager.Instance == null ? 0 : 0.25f) + (TracksLoader.Instance.OrNull()?.CurrentTrack == null ? 0 : 0.45f) + (CharacterLoader.Instance.OrNull()?.CharacterLoadingComplete == true ? 0.3f : 0);

    protected override void Start() => m_group.Alpha = 0;

    protected override void Update()
    {
        GameFlow flow = GameFlow.Instance!;
        bool covers = flow.RaceLoadingInProgress || flow.RaceEnding;
        if (covers && (!m_isCovering || flow.RaceLoadingInProgress != m_isLoading))
        {
            Cover(flow.RaceLoadingInProgress);
        }
        (m_isCovering, m_isLoading) = (covers, flow.RaceLoadingInProgress);
        m_group.BlocksRaycasts = covers;
        m_group.Alpha = covers ? 1 : Math.Max(0, m_group.Alpha - (Time.UnscaledDelta / FadeSeconds));
        if (covers)
        {
            m_shownProgress = Maths.Lerp(m_shownProgress, Progress, 0.3f);
            m_progress.AnchorMax = new Vector2(Math.Max(0.06f, m_shownProgress), 1);
        }
    }

    /// <summary>Begins to cover the way out of a race, or the way in, which shows who takes part.</summary>
    private void Cover(bool isLoading)
    {
        m_shownProgress = 0;
        m_advice.Content = StringTable.GetString(m_advices[m_nextAdvice++ % m_advices.Length]);
        m_roster.SetActive(isLoading);
        if (isLoading && SessionManager.CurrentSession is { } session)
        {
            m_track.SetUp(session.Track, null);
            Show(m_teamCards, session.Players.Where(player => player.IsFriendly));
            Show(m_rivalCards, session.Players.Where(player => !player.IsFriendly));
        }
    }

    private static void Show(ViewCharacterState[] cards, IEnumerable<SessionPlayer> players)
    {
        using IEnumerator<SessionPlayer> each = players.GetEnumerator();
        foreach (ViewCharacterState card in cards)
        {
            bool isTaken = each.MoveNext();
            card.SetActive(isTaken);
            if (isTaken)
            {
                card.Refresh(new ViewCharacterDefinitionParameters(each.Current.CharacterId));
            }
        }
    }
}
