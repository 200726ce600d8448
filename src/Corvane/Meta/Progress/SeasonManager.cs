using Corvane.Backend;
using Corvane.Backend.Player;
using Corvane.Backend.Requests;
using Corvane.Data;
using Corvane.Meta.Platform;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Meta.Progress;

/// <summary>The seasons in which players of the higher leagues earn a reward. When the latest one is over, asks the server for the next.</summary>
public sealed class SeasonManager : ComponentSingleton<SeasonManager>, INotificationSource
{
    /// <summary>Not all players ask in the same moment.</summary>
    private const float LongestDelay = 10;

    private const string LastSeenSeasonStartedNotificationSaveKey = "Last_Seen_Season_Started_Notification";

    private readonly RequestPace m_pace = new();
    private readonly UpdateWatch m_watch;
    private float m_delay = NewDelay();

    public SeasonManager() => m_watch = new UpdateWatch(
        () => CurrentSeasonProgressSnapshot.SnapshottedSeasonProgress = CurrentSeason.PlayerProgress,
        () =>
        {
            CurrentSeasonProgressSnapshot.CurrentSeasonProgress = CurrentSeason.PlayerProgress;
            QXEventDispatch.GenerateEvent(EventNames.OnSeasonDataIngested);
        });

    public static Season CurrentSeason => new(PlayerStateManager.Instance.OrNull()?.LocalPlayerState.SeasonStates.Current.Season ?? 0);

    public static Season PreviousSeason => new(PlayerStateManager.Instance.OrNull()?.LocalPlayerState.SeasonStates.Previous.Season ?? 0);

    /// <summary>The lowest league that takes part, or null.</summary>
    public static TierDefinition? LowestSeasonTier => TiersManager.SortedTiers.FirstOrDefault(tier => tier.SeasonParticipation);

    public static bool HasPlayerEnteredSeason => GetCurrentSeasonState() is CurrentSeasonState.Qualification or CurrentSeasonState.MidSeason;

    /// <summary>The season ends so soon that a race that begins now may not count. When it is over, a race counts for the next one.</summary>
    public static bool ShouldShowSeasonMayNotCountNotice =>
        HasPlayerEnteredSeason && !CurrentSeason.HasReachedEndTime && CurrentSeason.TimeRemainingToEnd.TotalMinutes < GlobalSettingsManager.SeasonMayNotCountNoticeMinutes;

    /// <summary>The first league that gives up trophies at the end of a season, or null.</summary>
    public static TierDefinition? FirstTierWithTrophyReset => TiersManager.SortedTiers.FirstOrDefault(tier => tier.SeasonTrophyReset > 0);

    /// <summary>The league that the player can reach next in this season; null beyond the highest.</summary>
    public static TierDefinition? NextGoalTier => TiersManager.SortedTiers.FirstOrDefault(tier => tier.TierIndex > (CurrentSeason.GetPeakTier()?.TierIndex ?? -1));

    /// <summary>What the latest race has brought for the season.</summary>
    public SeasonProgressSnapshot CurrentSeasonProgressSnapshot { get; } = new();

    /// <summary>The latest season of whose beginning the player was told; kept on this device.</summary>
    public int LastSeenSeasonStartedNotification { get; set; }

    /// <summary>How far the player is in the season that runs.</summary>
    public static CurrentSeasonState GetCurrentSeasonState()
    {
        Season season = CurrentSeason;
        int missing = (LowestSeasonTier?.TierIndex ?? int.MaxValue) - (season.GetPeakTier()?.TierIndex ?? 0);
        return season.SeasonNumber == 0 || missing > 1 ? CurrentSeasonState.PreSeason
            : missing == 1 ? CurrentSeasonState.Upsell
            : season.ProgressComplete ? CurrentSeasonState.MidSeason
            : CurrentSeasonState.Qualification;
    }

    protected override void Awake()
    {
        base.Awake();
        QXPropertyStore.AddHandlers(OnPropertyStoreLoad, OnPropertyStoreSave);
        QXEventDispatch.RegisterInterest(EventNames.IngestingSeasonUpdate, this);
        QXEventDispatch.RegisterInterest(EventNames.PlayerStateIngestUpdateComplete, this);
    }

    protected override void OnDestroy()
    {
        QXEventDispatch.UnregisterAllInterests(this);
        QXPropertyStore.RemoveHandlers(OnPropertyStoreLoad, OnPropertyStoreSave);
        base.OnDestroy();
    }

    void INotificationSource.ScheduleNotifications(NotificationManager notifications)
    {
        if (RESTClient.IsOffline || !HasPlayerEnteredSeason)
        {
            return;
        }
        Season season = CurrentSeason;
        if (GlobalSettingsManager.SeasonEndsSoonCanImproveInHours is > 0 and int hours)
        {
            notifications.ScheduleNotification(season.End.AddHours(-hours), Notification.SeasonEnding);
        }
        notifications.ScheduleNotification(season.End, season.ProgressComplete ? Notification.SeasonStartingClaimReward : Notification.SeasonStarting);
    }

    protected override void Update()
    {
        if (!m_pace.MayAsk || !IsLatestSeasonOver())
        {
            return;
        }
        m_delay -= Time.UnscaledDelta;
        if (m_delay <= 0)
        {
            m_delay = NewDelay();
            m_pace.Ask();
            RESTQueue.PostWithAuthorization(
                Endpoints.SeasonRefresh, new RefreshSeasonRequest(), RESTDispatch.CreateBinaryResponseHandler((_, _) => m_pace.TakeAnswer(hasHelped: !IsLatestSeasonOver())));
        }
    }

    private static float NewDelay() => 1 + (Random.Shared.NextSingle() * (LongestDelay - 1));

    private static bool IsLatestSeasonOver()
    {
        long end = 0;
        foreach (ClientDataApi.SeasonSchedule? schedule in DataManager.SeasonSchedules?.Schedules ?? [])
        {
            end = Math.Max(end, schedule?.End ?? 0);
        }
        return end > 0 && ServerTime.HasUnixTimeBeenPassed(end);
    }

    private void Event_IngestingSeasonUpdate() => m_watch.Begin();

    private void Event_PlayerStateIngestUpdateComplete() => m_watch.End();

    private void OnPropertyStoreLoad(QXPropertyList properties, bool isNewFile) => LastSeenSeasonStartedNotification = (int)properties.AsLong(LastSeenSeasonStartedNotificationSaveKey);

    private void OnPropertyStoreSave(QXPropertyList properties) => properties.AddProperty(LastSeenSeasonStartedNotificationSaveKey, LastSeenSeasonStartedNotification);
}
