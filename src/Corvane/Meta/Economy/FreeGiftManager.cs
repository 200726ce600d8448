using Corvane.Backend;
using Corvane.Backend.Player;
using Corvane.Backend.Requests;
using Corvane.Data;
using Corvane.Data.Rewards;
using Corvane.Data.Store;
using Corvane.Meta.Platform;
using Corvane.Meta.Roster;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Meta.Economy;

/// <summary>Hands out the gifts for those who come back each day, and says when there is one.</summary>
public sealed class FreeGiftManager : ComponentSingleton<FreeGiftManager>, INotificationSource
{
    private const string LastTimeGiftRefreshCheckedSaveKey = "Last_Time_Gift_Refresh_Checked";

    private long m_lastTimeGiftRefreshChecked;

    /// <summary>A day without a gift is being claimed, or the server does not let anybody do so.</summary>
    private bool m_isClaimingDay;

    private static IEnumerable<FreeGiftType> Available => FreeGiftsDefinition.GetAll().Where(definition => definition.Enabled).Select(definition => definition.FreeGift);

    public static FreeGiftState GetFreeGiftState(FreeGiftType type) => PlayerStateManager.Instance!.LocalPlayerState.GetFreeGiftsState(type);

    /// <summary>Whether there are such gifts at all.</summary>
    public static bool IsFreeGiftAvailable(FreeGiftType type) => FreeGiftsDefinition.Get(type)?.Enabled == true;

    /// <summary>Whether a gift can be taken now.</summary>
    public static bool IsFreeGiftCollectable(FreeGiftType type) => IsFreeGiftAvailable(type) && GetCollectionTime(type) <= ServerTime.CurrentTime;

    public static bool IsAnyGiftCollectable => Available.Any(IsFreeGiftCollectable);

    /// <summary>The gift that comes next, or null. Of drivers only those come whom the player lacks.</summary>
    public static RewardScheduleDefinition? GetCurrentGift(FreeGiftType type) => type == FreeGiftType.Giveaway
        ? GetDriverGift(0) : GetFreeGiftState(type).GetCurrentRewardScheduleDefinition();

    /// <summary>The gift after that one, or null.</summary>
    public static RewardScheduleDefinition? GetNextGift(FreeGiftType type) => type == FreeGiftType.Giveaway
        ? GetDriverGift(1) : GetFreeGiftState(type).GetNextRewardScheduleDefinition() ?? FreeGiftsDefinition.Get(type)?.RewardCycle.FirstOrDefault();

    /// <summary>The driver who comes as a gift; 0 for other gifts.</summary>
    public static Characters GetDriver(RewardScheduleDefinition? gift) => StoreBundleDefinition.Get(gift?.Reward ?? 0)?.ResourceChanges.Characters is [{ } driver, ..] ? driver.Character : 0;

    /// <summary>When the next gift can be taken.</summary>
    public static DateTime GetCollectionTime(FreeGiftType type)
    {
        FreeGiftState state = GetFreeGiftState(type);
        state.GetNextGiftCollectionTimeLeft(out DateTime time, out _);
        if (type != FreeGiftType.Giveaway)
        {
            return time;
        }
        return GetDriverGift(0) is { } gift ? time.AddDays(gift.Requirement - Taken(state) - 1) : DateTime.MaxValue;
    }

    /// <summary>The gifts of the cycle in which the player is, in their order.</summary>
    public static IReadOnlyList<RewardScheduleDefinition> GetCurrentCycleGifts(FreeGiftType type) => FreeGiftsDefinition.Get(type) is { } definition
        ? [.. definition.RewardCycle.Skip(definition.NumberOfGiftsPerCycle * GetFreeGiftState(type).CycleIndex).Take(definition.NumberOfGiftsPerCycle)]
        : [];

    /// <summary>Takes the next gift. The callback gets what it is, or null when there was none to take.</summary>
    public static void CollectGift(FreeGiftType type, Action<ContentReceived?>? callback) => PlayerRequest.Post(
        Endpoints.ClaimGift, new ClaimGiftRequest { FreeGiftType = type }, UpdateTypes.FreeGiftClaimed, update => callback?.Invoke(update is null ? null : new ContentReceived(update)));

    /// <summary>Whether a gift has come of which the player was not told yet, be it that the game was closed. Whoever asks tells the player.</summary>
    public bool TakeGiftRefreshedNotice()
    {
        if (RESTClient.IsOffline || !HasNewGift())
        {
            return false;
        }
        // a new player's first one was there from the start
        bool hasCome = m_lastTimeGiftRefreshChecked != 0 || GetFreeGiftState(FreeGiftType.DailyFreeGift).LastClaimedGiftTime > DateTime.UnixEpoch;
        m_lastTimeGiftRefreshChecked = ServerTime.CurrentTimeMS;
        NewsHistory.Tell(ClientNotificationCategory.DailyFreeGiftAvailable, 0);
        return hasCome;
    }

    /// <summary>Claims a day on which no driver comes, so that the next one is a day nearer.</summary>
    public void Event_PlayerStateIngestUpdateComplete()
    {
        FreeGiftState drivers = GetFreeGiftState(FreeGiftType.Giveaway);
        if (!m_isClaimingDay && AccountManager.Instance is { IsPlaying: true } && !RESTClient.IsOffline && IsFreeGiftAvailable(FreeGiftType.Giveaway)
            && drivers.GetCurrentRewardScheduleDefinition()?.Reward == StoreBundles.DummyBundle && drivers.GetNextGiftCollectionTimeLeft(out _, out bool waitsForRefresh) <= TimeSpan.Zero && !waitsForRefresh)
        {
            m_isClaimingDay = true;
            CollectGift(FreeGiftType.Giveaway, content => m_isClaimingDay = content is null);
        }
    }

    protected override void Awake()
    {
        base.Awake();
        QXPropertyStore.AddHandlers(OnPropertyStoreLoad, OnPropertyStoreSave);
        QXEventDispatch.RegisterInterest(EventNames.PlayerStateIngestUpdateComplete, this);
    }

    protected override void Start() => Event_PlayerStateIngestUpdateComplete();

    protected override void OnDestroy()
    {
        QXEventDispatch.UnregisterAllInterests(this);
        QXPropertyStore.RemoveHandlers(OnPropertyStoreLoad, OnPropertyStoreSave);
        base.OnDestroy();
    }

    void INotificationSource.ScheduleNotifications(NotificationManager notifications)
    {
        if (RESTClient.IsOffline)
        {
            return;
        }
        if (IsFreeGiftAvailable(FreeGiftType.DailyFreeGift))
        {
            notifications.ScheduleNotification(GetCollectionTime(FreeGiftType.DailyFreeGift), Notification.DailyFreeGiftAvailable);
        }
        if (IsFreeGiftAvailable(FreeGiftType.Giveaway) && GetDriverGift(0) is not null)
        {
            // who has left a driver waiting is reminded a little later
            DateTime next = IsFreeGiftCollectable(FreeGiftType.Giveaway) ? ServerTime.CurrentTime.AddMinutes(GlobalSettingsManager.GiveawayRewardNotificationDelayMinutes) : GetCollectionTime(FreeGiftType.Giveaway);
            notifications.ScheduleNotification(next, Notification.GiveawayRewardReady);
        }
    }

    private static int Taken(FreeGiftState state) => state.CycleScore + ((FreeGiftsDefinition.Get(state.Type)?.NumberOfGiftsPerCycle ?? 0) * state.CycleIndex);

    /// <summary>One of the drivers who are still to come as gifts.</summary>
    private static RewardScheduleDefinition? GetDriverGift(int place)
    {
        int taken = Taken(GetFreeGiftState(FreeGiftType.Giveaway));
        IReadOnlyList<RewardScheduleDefinition> steps = FreeGiftsDefinition.Get(FreeGiftType.Giveaway)?.RewardCycle ?? [];
        for (int i = 0; i < steps.Count; i++)
        {
            if (steps[i].Requirement > taken && GetDriver(steps[i]) is not 0 and var driver && CharactersManager.GetCharacterState(driver).IsLocked && place-- == 0)
            {
                return steps[i];
            }
        }
        return null;
    }

    /// <summary>Is asked once a second, so that it makes nothing that would have to be cleared away.</summary>
    private bool HasNewGift()
    {
        IReadOnlyList<FreeGiftsDefinition> gifts = FreeGiftsDefinition.GetAll();
        for (int i = 0; i < gifts.Count; i++)
        {
            if (IsFreeGiftCollectable(gifts[i].FreeGift) && GetCollectionTime(gifts[i].FreeGift).ToUnixTime() > m_lastTimeGiftRefreshChecked)
            {
                return true;
            }
        }
        return false;
    }

    private void OnPropertyStoreLoad(QXPropertyList properties, bool isNewFile) => m_lastTimeGiftRefreshChecked = properties.AsLong(LastTimeGiftRefreshCheckedSaveKey, 0);

    private void OnPropertyStoreSave(QXPropertyList properties) => properties.AddProperty(LastTimeGiftRefreshCheckedSaveKey, m_lastTimeGiftRefreshChecked);
}
