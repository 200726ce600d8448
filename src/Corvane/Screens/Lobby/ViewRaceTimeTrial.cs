using Corvane.Data.Courses;
using Corvane.Meta.Progress;
using Corvane.Ui.Framework;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Screens.Lobby;

/// <summary>Presents the time trial that all players drive at present, for the page of time trials: where, how far, and whether it is news.</summary>
public sealed class ViewRaceTimeTrial : ViewBase
{
    private const string KeyLastVisitedTimeTrialUniqueId = "LastVisitedTimeTrialUniqueId";

    private readonly Sprite? m_defaultTrackImage;
    private int m_lastVisitedTimeTrialUniqueId;

    public Bindable<Sprite?> TrackImage { get; } = new();

    public Bindable<int> LapCount { get; } = new();

    /// <summary>The player has not looked at this round yet.</summary>
    public Bindable<bool> NewTimeTrial { get; } = new();

    private static LeaderboardProvider? Boards => ProcessManager.GetSystemSafe<LeaderboardProvider>();

    protected override void OnSetup(ViewParameters? viewParams)
    {
        QXPropertyStore.AddLoadHandler(OnPropertyStoreLoad);
        AtShutdown(() => QXPropertyStore.RemoveLoadHandler(OnPropertyStoreLoad));
        if (Boards is { } boards)
        {
            boards.OnLeaderboardRefreshed += Show;
            AtShutdown(() => boards.OnLeaderboardRefreshed -= Show);
        }
        Show(LeaderboardIdentifier.TimeTrial);
    }

    protected override void OnDestroy() => Shutdown();

    private void Show(LeaderboardIdentifier board)
    {
        if (board != LeaderboardIdentifier.TimeTrial)
        {
            return;
        }
        (int round, AppleLeaderboardGetMetadataResult? place) = (0, null);
        Boards?.TryGetCurrentLeaderboardUniqueId(board, out round);
        Boards?.TryGetMetadata(board, out place);
        TrackImage.Value = TrackManager.GetDefinitionViaSceneName(place?.SceneName ?? "") is { } track ? TrackMaps.Get(track) : m_defaultTrackImage;
        LapCount.Value = place?.LapCount ?? 0;
        NewTimeTrial.Value = round != 0 && round != m_lastVisitedTimeTrialUniqueId;
    }

    private void OnPropertyStoreLoad(QXPropertyList properties, bool isNewFile) => m_lastVisitedTimeTrialUniqueId = properties.AsInt(KeyLastVisitedTimeTrialUniqueId);
}
