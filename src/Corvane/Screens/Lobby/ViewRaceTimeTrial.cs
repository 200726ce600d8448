using Corvane.Data.Courses;
using Corvane.Meta.Leaderboards;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Screens.Lobby;

/// <summary>Presents this week's time trial: a picture of its course, its laps, and whether the player has not seen it before.</summary>
public sealed class ViewRaceTimeTrial : ViewBase
{
    public const string KeyLastVisitedTimeTrialUniqueId = "LastVisitedTimeTrialUniqueId";

    private const LeaderboardIdentifier Board = LeaderboardIdentifier.TimeTrial;

    private readonly Sprite? m_defaultTrackImage;
    private LeaderboardProvider? m_leaderboardProvider;
    private TrackDefinition? m_trackDefinition;
    private int m_lastVisitedTimeTrialUniqueId;

    public Bindable<Sprite?> TrackImage { get; } = new();

    public Bindable<int> LapCount { get; } = new();

    public Bindable<bool> NewTimeTrial { get; } = new();

    /// <summary>Takes the course of the board as it stands.</summary>
    protected override void OnSetup(ViewParameters? viewParams)
    {
        ReleaseTrackImage();
        AppleLeaderboardGetMetadataResult? week = null;
        if (m_leaderboardProvider?.TryGetMetadata(Board, out week) == true)
        {
            m_trackDefinition = TrackManager.GetDefinitionViaSceneName(week!.SceneName ?? "");
        }
        TrackImage.Value = SpriteProvider.Instance.OrNull()?.Acquire(m_trackDefinition?.TrackImage).OrNull() ?? m_defaultTrackImage;
        LapCount.Value = week?.LapCount ?? 0;
        NewTimeTrial.Value = m_leaderboardProvider?.TryGetCurrentLeaderboardUniqueId(Board, out int round) == true && round != 0 && round != m_lastVisitedTimeTrialUniqueId;
    }

    protected override void OnEnable()
    {
        QXPropertyStore.AddLoadHandler(OnPropertyStoreLoad);
        m_leaderboardProvider = ProcessManager.GetSystemSafe<LeaderboardProvider>();
        if (m_leaderboardProvider is { } provider)
        {
            provider.OnLeaderboardRefreshed += OnLeaderboardRefreshed;
        }
        Refresh(null);
    }

    protected override void OnDisable()
    {
        QXPropertyStore.RemoveLoadHandler(OnPropertyStoreLoad);
        if (m_leaderboardProvider is { } provider)
        {
            provider.OnLeaderboardRefreshed -= OnLeaderboardRefreshed;
        }
        m_leaderboardProvider = null;
        ReleaseTrackImage();
    }

    private void ReleaseTrackImage()
    {
        SpriteProvider.Instance.OrNull()?.Release(m_trackDefinition?.TrackImage);
        m_trackDefinition = null;
    }

    private void OnLeaderboardRefreshed(LeaderboardIdentifier board)
    {
        if (board == Board)
        {
            Refresh(null);
        }
    }

    private void OnPropertyStoreLoad(QXPropertyList properties, bool isNewFile) => m_lastVisitedTimeTrialUniqueId = properties.AsInt(KeyLastVisitedTimeTrialUniqueId);
}
