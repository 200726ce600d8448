using Corvane.Backend;
using Corvane.Backend.Player;
using Corvane.Backend.Requests;
using Corvane.Data.Progress;
using Corvane.Data.Store;
using Corvane.Meta.Economy;
using Corvane.Meta.Platform;
using StateServerApi;
using Tarvo.Enums;
using QuestState = Corvane.Backend.Player.QuestState;

namespace Corvane.Meta.Progress;

/// <summary>The player's quests: collects and exchanges them, and fetches a new one as soon as a place is free again.</summary>
public sealed class QuestsManager : ComponentSingleton<QuestsManager>, INotificationSource
{
    private const int DebugUnlockSeconds = 10;

    private readonly Dictionary<QuestSlot, QuestStateSnapshotAndDelta> m_snapshotsAndDeltas = AllQuestSlots.ToDictionary(slot => slot, _ => new QuestStateSnapshotAndDelta());
    private readonly RequestPace m_pace = new();
    private readonly UpdateWatch m_watch;

    public QuestsManager() => m_watch = new UpdateWatch(TakeSnapshots, Compare);

    /// <summary>The places for quests, in the order in which they are shown.</summary>
    public static IReadOnlyList<QuestSlot> AllQuestSlots { get; } = (QuestSlot[])[QuestSlot.Slot1, QuestSlot.Slot2, QuestSlot.Slot3, QuestSlot.Slot4];

    /// <summary>The player has the level for quests, and has been shown so.</summary>
    public static bool QuestsAreActive =>
        PlayerXPManager.Instance.OrNull()?.VisibleLevel >= (FeatureRestrictionDefinition.Get(FeatureRestriction.Quest)?.MinPlayerLevel ?? 0);

    /// <summary>How long until a quest can be exchanged; zero when it can be now.</summary>
    public static TimeSpan QuestDismissResetTimeRemaining =>
        Player?.QuestData.QuestDismissResetTime - ServerTime.CurrentTime is { } remaining && remaining > TimeSpan.Zero ? remaining : TimeSpan.Zero;

    private static LocalPlayerState? Player => PlayerStateManager.Instance.OrNull()?.LocalPlayerState;

    /// <summary>The quest in a place, or null when there has never been one.</summary>
    public static QuestState? GetQuest(QuestSlot slot) => Player?.GetQuestState(slot) is { Status: not QuestStatus.Inactive } quest ? quest : null;

    /// <summary>How many quests the player works on or can collect.</summary>
    public static int GetNumActiveQuests() => AllQuestSlots.Count(slot => GetQuest(slot)?.Status is QuestStatus.Complete or QuestStatus.InProgress);

    /// <summary>The free place that has a new quest soonest, or null. Those whose time has come already count only if wanted.</summary>
    public static QuestState? GetNextRefreshingQuest(bool includeExpiredQuests) =>
        AllQuestSlots.Select(GetQuest).OfType<QuestState>()
            .Where(quest => quest.Status == QuestStatus.Unlocking && (includeExpiredQuests || !quest.UnlockTimeExpired))
            .MinBy(quest => quest.RefreshTimeRemaining);

    /// <summary>What the latest news changed in a place.</summary>
    public QuestStateSnapshotAndDelta? GetQuestStateChanges(QuestSlot slot) => m_snapshotsAndDeltas.GetValueOrDefault(slot);

    /// <summary>Collects a finished quest. The callback gets what it brought, or null when it could not be collected.</summary>
    public static void CollectQuest(QuestSlot slot, Action<ContentReceived?>? callback = null) => PlayerRequest.Post(
        Endpoints.QuestCollect, new CollectQuestRequest { QuestSlot = slot }, UpdateTypes.QuestCollection, update => callback?.Invoke(update is null ? null : new ContentReceived(update)));

    /// <summary>Collects all finished quests, one after the other. The callback gets what they brought together, or null when none could be collected.</summary>
    public static void CollectFinishedQuests(Action<ContentReceived?> callback) => CollectNext(callback, null);

    /// <summary>Exchanges a quest for another one, which may cost something. The callback hears whether that worked.</summary>
    public static void DismissQuest(QuestSlot slot, Action<bool>? callback = null)
    {
        ResourceCost? price = StoreBundleDefinition.Get(GetQuest(slot)?.Definition?.RefreshCostBundle ?? 0) is { } bundle ? new ResourceCost(StoreManager.GetResourceAmountCost(bundle)) : null;
        PlayerRequest.Post(Endpoints.QuestDismiss, new DismissQuestRequest { QuestSlot = slot }, UpdateTypes.QuestDismiss, update => callback?.Invoke(update is not null), price);
    }

    /// <summary>Asks for a new quest in a place whose time has come. The callback hears whether there is one.</summary>
    public static void RequestQuestRefresh(QuestSlot slot, Action<bool>? callback = null) =>
        PlayerRequest.Post(Endpoints.QuestNew, new NewQuestRequest { QuestSlot = slot }, UpdateTypes.QuestAssignment, update => callback?.Invoke(update is not null));

    /// <summary>For developers: asks the server to count a quest as finished. The callback hears whether it did, as those of the next four do.</summary>
    public static void DebugCompleteQuest(QuestSlot slot, Action<bool>? callback = null) =>
        PostDebug(Endpoints.QuestDebugComplete, new DebugCompleteQuestRequest { QuestSlot = slot }, callback);

    /// <summary>Asks for a quest's reward, finished or not, and does not show it.</summary>
    public static void DebugCollectQuest(QuestSlot slot, Action<bool>? callback = null) => CollectQuest(slot, content => callback?.Invoke(content is not null));

    /// <summary>Asks for a place to be free again in a few seconds.</summary>
    public static void DebugUnlockQuest(QuestSlot slot, Action<bool>? callback = null) =>
        PostDebug(Endpoints.QuestDebugUnlock, new DebugUnlockQuestRequest { QuestSlot = slot, NumSeconds = DebugUnlockSeconds }, callback);

    /// <summary>Asks for a quest to be exchanged, without a price or a wait.</summary>
    public static void DebugDismissQuest(QuestSlot slot, Action<bool>? callback = null) =>
        PostDebug(Endpoints.QuestDebugDismiss, new DebugDismissQuestRequest { QuestSlot = slot }, callback);

    /// <summary>Asks for progress in a quest.</summary>
    public static void DebugProgressQuest(QuestSlot slot, int progress, Action<bool>? callback = null) =>
        PostDebug(Endpoints.QuestDebugProgress, new DebugProgressQuestRequest { QuestSlot = slot, Progress = progress }, callback);

    private static void PostDebug(Endpoints endpoint, Protocol.EncodableMessage request, Action<bool>? callback) =>
        PlayerRequest.Post(endpoint, request, UpdateTypes.Debug, update => callback?.Invoke(update is not null));

    private static void CollectNext(Action<ContentReceived?> callback, ContentReceived? before)
    {
        QuestSlot finished = AllQuestSlots.FirstOrDefault(slot => GetQuest(slot)?.PredictedStatus == QuestStatus.Complete);
        if (finished == 0)
        {
            callback(before);
            return;
        }
        CollectQuest(finished, content =>
        {
            if (content is null)
            {
                callback(before);                                           // the others can be collected another time
            }
            else
            {
                CollectNext(callback, before is null ? content : new ContentReceived(before, content));
            }
        });
    }

    protected override void Awake()
    {
        base.Awake();
        QXEventDispatch.RegisterInterest(EventNames.OnIngestingQuestUpdate, this);
        QXEventDispatch.RegisterInterest(EventNames.PlayerStateIngestUpdateComplete, this);
    }

    protected override void OnDestroy()
    {
        QXEventDispatch.UnregisterAllInterests(this);
        base.OnDestroy();
    }

    /// <summary>Looks at the time itself instead of waiting for it, so that it does not matter how it passed.</summary>
    protected override void Update()
    {
        if (!m_pace.MayAsk)
        {
            return;
        }
        foreach (QuestSlot slot in (QuestSlot[])AllQuestSlots)
        {
            if (GetQuest(slot)?.UnlockTimeExpired == true)
            {
                m_pace.Ask();
                RequestQuestRefresh(slot, m_pace.TakeAnswer);
                return;
            }
        }
    }

    void INotificationSource.ScheduleNotifications(NotificationManager notifications)
    {
        if (RESTClient.IsOffline)
        {
            return;
        }
        foreach (QuestState quest in AllQuestSlots.Select(GetQuest).OfType<QuestState>().Where(quest => quest.Status == QuestStatus.Unlocking))
        {
            notifications.ScheduleNotification(quest.PredictedUnlockTime, Notification.QuestNotification);
        }
    }

    private void Event_OnIngestingQuestUpdate() => m_watch.Begin();

    private void Event_PlayerStateIngestUpdateComplete() => m_watch.End();

    private void TakeSnapshots()
    {
        foreach ((QuestSlot slot, QuestStateSnapshotAndDelta changes) in m_snapshotsAndDeltas)
        {
            if (GetQuest(slot) is { } quest)
            {
                changes.SetSnapshot(quest);
            }
        }
    }

    private void Compare()
    {
        foreach ((QuestSlot slot, QuestStateSnapshotAndDelta changes) in m_snapshotsAndDeltas)
        {
            changes.SetDeltas(GetQuest(slot));
            if (changes is { Active: true, PreviousStatus: QuestStatus.InProgress, Status: QuestStatus.Complete, Snapshot: { } finished })
            {
                NewsHistory.Tell(ClientNotificationCategory.QuestCompleted, (int)finished.Quest);
            }
        }
        QXEventDispatch.GenerateEvent(EventNames.OnQuestDataIngested);
    }
}
