using StateServerApi;
using Tarvo.Enums;
using Record = StateServerApi.PlayerState;

namespace Corvane.Backend.Player;

/// <summary>How the state follows the server's records of what only the local player has.</summary>
public sealed partial class LocalPlayerState
{
    private protected override void IngestUpdateDelta(PlayerStateDelta delta, UpdateOperations operation, UpdateTypes type, bool reverse)
    {
        base.IngestUpdateDelta(delta, operation, type, reverse);
        Ingest(FTUE, delta.Ftue);
        Quests.IngestUpdate(delta.Quests, operation, reverse);
        Ingest(QuestData, delta.QuestData);
        PlayerEvents.IngestUpdate(delta.Events, operation, reverse);
        Flags.IngestUpdate(delta.Flags, operation, reverse);
        TimeStamps.IngestUpdate(delta.TimeStamps, operation, reverse);
        Ingest(SeasonStates, delta.Seasons);
        FreeGifts.IngestUpdate(delta.FreeGifts, operation, reverse);
        Ingest(Analytics, delta.Analytics);
        if (!reverse)
        {
            ExperimentGroupId = delta.ExperimentGroupId ?? ExperimentGroupId;
            Segments = delta.Segments ?? Segments;
            TakeNotifications(delta.ClientNotifications);
        }

        void Ingest<T>(StateValueContainer<T> state, T? record) where T : class
        {
            if (record is not null)
            {
                state.IngestUpdate(record, operation, reverse);
            }
        }
    }

    private void PopulateOwn(Record snapshot)
    {
        LastLoginTime = snapshot.LastLoginTime;
        ExperimentGroupId = snapshot.ExperimentGroupId ?? "";
        Segments = snapshot.Segments ?? [];
        FTUE = new FTUEState(snapshot.Ftue);
        Quests.Populate(snapshot.Quests);
        QuestData = new QuestDataState(snapshot.QuestData);
        PlayerEvents.Populate(snapshot.Events);
        Flags.Populate(snapshot.Flags);
        TimeStamps.Populate(snapshot.TimeStamps);
        ClientNotifications = [];
        FreeGifts.Populate(snapshot.FreeGifts);
        SeasonStates = new SeasonStates(snapshot.Seasons);
        Analytics = new AnalyticsState(snapshot.Analytics);
        TakeNotifications(snapshot.ClientNotifications);
    }

    private void TakeNotifications(PlayerClientNotification?[]? notifications)
    {
        if (notifications is not null)
        {
            ClientNotifications = [.. notifications.OfType<PlayerClientNotification>().Select(one => new ClientNotification(one.ClientNotificationCategory, one.Payload))];
            QXEventDispatch.GenerateEvent(EventNames.ClientNotificationsUpdated);
        }
    }

    private void IngestOperations(PlayerStateUpdate update, bool reverse)
    {
        foreach (PlayerStateUpdateOperation operation in update.Updates?.OfType<PlayerStateUpdateOperation>() ?? [])
        {
            if (operation.Delta is { } delta)
            {
                IngestUpdateDelta(delta, operation.Operation, update.UpdateType, reverse);
            }
        }
        if (!reverse)
        {
            QXEventDispatch.GenerateEvent(EventNames.PlayerStateIngestUpdateComplete);
        }
    }

    /// <summary>Lets those who show single values look at them again.</summary>
    private void AnnouncePopulation()
    {
        foreach (ResourceState resource in Resources.Values)
        {
            ResourceState.OnResourceChanged.Invoke(resource.Type, resource.Amount);
        }
        foreach (AppleLeaderboardState leaderboard in AppleLeaderboards.Values)
        {
            AppleLeaderboardState.OnAppleLeaderboardChanged.Invoke(leaderboard.Type, leaderboard.Value);
        }
        QXEventDispatch.GenerateEvent(EventNames.OnPlayerNameChanged);
        QXEventDispatch.GenerateEvent(EventNames.PlayerEventEnrolmentsUpdated);
        QXEventDispatch.GenerateEvent(EventNames.PlayerSeasonStateUpdated);
        QXEventDispatch.GenerateEvent(EventNames.OnQuestDataIngested);
        QXEventDispatch.GenerateEvent(EventNames.AnalyticsStateUpdated);
    }

    public override Record ToRecord()
    {
        Record record = base.ToRecord();
        record.LastLoginTime = LastLoginTime;
        record.ExperimentGroupId = ExperimentGroupId;
        record.Segments = [.. Segments];
        record.Ftue = FTUE.ToRecord();
        record.Quests = Quests.ToRecords();
        record.QuestData = QuestData.ToRecord();
        record.Events = PlayerEvents.ToRecords();
        record.Flags = Flags.ToRecords();
        record.TimeStamps = TimeStamps.ToRecords();
        record.ClientNotifications = [.. ClientNotifications.Select(one => new PlayerClientNotification { ClientNotificationCategory = one.NotificationCategory, Payload = one.Payload })];
        record.FreeGifts = FreeGifts.ToRecords();
        record.Seasons = SeasonStates.ToRecord();
        record.Analytics = Analytics.ToRecord();
        return record;
    }
}
