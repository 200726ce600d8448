using Corvane.Backend;
using Corvane.Backend.Player;
using Corvane.Backend.Requests;
using Corvane.Data;
using Corvane.Data.Bundles;
using Corvane.Data.LiveEvents;
using Corvane.Data.Racing;
using Tarvo.Enums;
using GetEventDataResult = StateServerApi.GetEventDataResult;

namespace Corvane.Meta.LiveEvents;

/// <summary>Knows the live events that are announced, under way or just over. The other file remembers which of their news the player has seen.</summary>
public sealed partial class EventManager : ComponentSingleton<EventManager>
{
    private const double SecondsBetweenTicks = 1;

    private readonly Dictionary<string, EventInstance> m_eventInstancesByEventId = [];
    private readonly RequestPace m_pace = new();
    private List<EventInstance> m_eventInstances = [];
    private double m_nextTick;
    private bool m_hasChanged = true;
    private bool m_needsSync;
    private DateTime m_lastTick;
    private DateTime m_nextMoment;
    private int m_created;
    private (string Order, string Store) m_shown = ("", "");

    /// <summary>The events are others, or in another order, or further on.</summary>
    public static FastAction? OnGameEventsListUpdated { get; set; }

    /// <summary>Other events change the store now.</summary>
    public static FastAction? OnStoreEventsListUpdated { get; set; }

    /// <summary>What the events that run change about league races.</summary>
    public IReadOnlyCollection<GameplayModifier> ActiveGameplayModifiers =>
    [
        .. from one in GetEventInstances(EventGroup.CommunityChallenge)
           where one.IsEnrolled && one.State == EventInstanceStates.Running
           from effect in (one.IsCompositeEvent ? one.GetActiveChildEventDefinition() : one.Definition)?.AllEventEffects ?? []
           where effect.GameplayModifier != 0
           select effect.GameplayModifier,
    ];

    /// <summary>All events, those that matter most first.</summary>
    public IReadOnlyList<EventInstance> GetEventInstances() => m_eventInstances;

    public IReadOnlyList<EventInstance> GetEventInstances(EventGroup group) => [.. m_eventInstances.Where(one => one.EventGroup == group)];

    /// <summary>Puts the events of a group that have something to look at in a list, if need be only those in a state.</summary>
    public void GetVisualEventInstances(List<EventInstance> instances, EventGroup group, EventInstanceStates? state = null)
    {
        instances.Clear();
        instances.AddRange(m_eventInstances.Where(one => one.EventGroup == group && one.Definition is { HasVisuals: true, AssetBundleLoaded: true } && (state is null || one.State == state)));
    }

    /// <summary>How many events have something to look at; with those of the store, how many the player takes part in.</summary>
    public int GetActiveEvents(bool includeStoreEvents) =>
        includeStoreEvents ? PlayerStateManager.Instance!.LocalPlayerState.PlayerEvents.Count : m_eventInstances.Count(one => one.Definition.HasVisuals);

    /// <summary>One run of an event, or null.</summary>
    public EventInstance? GetEventInstance(string eventId) => m_eventInstancesByEventId.GetValueOrDefault(eventId);

    /// <summary>The event to look at first: one with a reward to collect, else one that runs, else one that is over; of equal ones that which ends first. Null for none.</summary>
    public static EventInstance? GetEventInstanceMostRelevant(IEnumerable<EventInstance> eventInstances, bool visibleOnly) => eventInstances
        .Where(one => one.IsVisible || !visibleOnly).OrderByDescending(GetRelevance).ThenBy(one => one.EndTime ?? DateTime.MaxValue).FirstOrDefault();

    /// <summary>The name of the set of things that lie on the courses now; null for none.</summary>
    public string? GetActiveCollectablesConfigurationName() =>
        m_eventInstances.Where(one => one.State == EventInstanceStates.Running && one.IsEnrolled)
            .SelectMany(one => one.GetEventEffectsOfType(EventEffectTypes.CollectablesConfig)).FirstOrDefault()?.Config
        ?? GameplayModifierDefinition.Get(GameplayModifier.Collectables)?.DefaultConfig;

    protected override void Awake()
    {
        base.Awake();
        QXPropertyStore.AddHandlers(OnPropertyStoreLoad, OnPropertyStoreSave);
        RESTDispatch.OnGetEventDataResult += OnGetEventDataResult;
        foreach (string name in new[] { "PlayerEventEnrolmentsUpdated", "EventSchedulesUpdated", "PlayerStateIngestUpdateComplete", "OnEventCharacterRewardViewed", "OnEnterRunning" })
        {
            QXEventDispatch.RegisterInterest(name, this);
        }
    }

    protected override void OnDestroy()
    {
        RESTDispatch.OnGetEventDataResult -= OnGetEventDataResult;
        QXEventDispatch.UnregisterAllInterests(this);
        QXPropertyStore.RemoveHandlers(OnPropertyStoreLoad, OnPropertyStoreSave);
        base.OnDestroy();
    }

    protected override void Update()
    {
        if (Time.UnscaledNow >= m_nextTick)
        {
            m_nextTick = Time.UnscaledNow + SecondsBetweenTicks;
            TickEvents();
        }
    }

    private static int GetRelevance(EventInstance one) => (one.State, one.HasRewardToClaim()) switch
    {
        (EventInstanceStates.Intro, _) => 0,
        (EventInstanceStates.Running or EventInstanceStates.Finishing, var hasReward) => hasReward ? 100 : 20,
        (_, var hasReward) => hasReward ? 200 : 10,
    };

    private void TickEvents()
    {
        DateTime now = ServerTime.CurrentTime;
        if (m_hasChanged || now >= m_nextMoment || now < m_lastTick)
        {
            RefreshEvents();
        }
        m_lastTick = now;
        for (int i = 0; i < m_eventInstances.Count; i++)
        {
            (m_eventInstances[i] as CommunityEventInstance)?.UpdateMetadata();
        }
        if (m_needsSync && m_pace.MayAsk)
        {
            RequestEventSync();
        }
    }

    /// <summary>Looks at all events again: time has come for one, or the player or the calendar is not as it was.</summary>
    private void RefreshEvents()
    {
        UpdateInstances();
        foreach (EventInstance one in m_eventInstances.Where(one => one.State != EventInstanceStates.Closed))
        {
            AddNotification(one);
        }
        m_hasChanged = LoadContent();
        m_needsSync = m_eventInstances.Exists(one => one.RequestServerSync);
        m_nextMoment = m_eventInstances.Select(one => one.NextMoment).DefaultIfEmpty(DateTime.MaxValue).Min();
        Announce();
    }

    private void RequestEventSync()
    {
        m_pace.Ask();
        RESTQueue.PostWithAuthorization(Endpoints.EventSync, request: null, RESTDispatch.CreateBinaryResponseHandler((_, _) => m_pace.TakeAnswer(hasHelped: !m_eventInstances.Exists(one => one.RequestServerSync))));
    }

    /// <summary>Has an instance for each run that is scheduled, and for those that are the player's own.</summary>
    private void UpdateInstances()
    {
        Dictionary<string, (Events Event, EventSchedule? Schedule)> runs = [];
        foreach (PlayerEventState part in PlayerStateManager.Instance!.LocalPlayerState.PlayerEvents.Values.Where(part => part.IsPersonal))
        {
            runs[part.EventId] = (part.Event, null);
        }
        foreach (EventSchedule schedule in (DataManager.EventSchedules?.EventSchedules ?? []).OfType<ClientDataApi.EventSchedule>().Select(record => new EventSchedule(record)).Where(one => one.EventId.Length > 0))
        {
            runs[schedule.EventId] = (schedule.Event, schedule);
        }
        foreach (string gone in m_eventInstancesByEventId.Keys.Except(runs.Keys).ToArray())
        {
            m_eventInstancesByEventId.Remove(gone);
        }
        foreach ((string id, (Events type, EventSchedule? schedule)) in runs)
        {
            if (!m_eventInstancesByEventId.TryGetValue(id, out EventInstance? instance) && EventDefinition.Get(type) is { } definition)
            {
                instance = m_eventInstancesByEventId[id] = definition.EventGroup == EventGroup.CommunityChallenge
                    ? new CommunityEventInstance(id, definition) { TempInternalId = ++m_created }
                    : new EventInstance(id, definition) { TempInternalId = ++m_created };
            }
            instance?.Schedule = schedule;
        }
        m_eventInstances = [.. m_eventInstancesByEventId.Values.OrderByDescending(one => one.PrioritySortIndex)];
        Remember();
    }

    /// <summary>Fetches what events need that are to be seen, and tells whether to look again soon. What cannot be had is not asked for again.</summary>
    private bool LoadContent()
    {
        bool isWaiting = false;
        foreach (EventDefinition lacking in m_eventInstances.SelectMany(one => one.MissingContent))
        {
            if (AssetManager.Instance is not { } assets || assets.HasBundleFailedToLoad(lacking.AssetBundleName))
            {
                continue;
            }
            isWaiting = true;
            if (assets.IsBundleLoaded(lacking.AssetBundleName))
            {
                lacking.MarkAssetBundleLoaded();
                continue;
            }
            assets.RegisterAutonomousBundle(lacking.AssetBundleName, lacking.AssetBundleVersionHash);
            assets.LoadBundle(lacking.AssetBundleName, lowPriority: true, dontUnload: true);
        }
        return isWaiting;
    }

    private void Announce()
    {
        (string Order, string Store) now = (
            string.Join(' ',
                from one in m_eventInstances
                let part = one.GetActiveChildEventDefinition()
                select $"{one.TempInternalId}.{one.State}.{one.IsVisible}.{one.Announcement}.{part?.EventType}.{part?.AssetBundleLoaded}"),
            string.Join(' ', m_eventInstances.Where(one => one.IsVisibleInStore(canBeLocked: true)).Select(one => one.TempInternalId)));
        ((string Order, string Store) before, m_shown) = (m_shown, now);
        if (now.Order != before.Order)
        {
            OnGameEventsListUpdated.Invoke();
        }
        if (now.Store != before.Store)
        {
            OnStoreEventsListUpdated.Invoke();
        }
    }

    private void OnGetEventDataResult(GetEventDataResult result)
    {
        foreach (byte[] data in (result.Results ?? []).Select(one => one?.EventData).OfType<byte[]>())
        {
            EventDefinition.AddLate(ClientDataApi.EventDefinition.decode(data));
        }
        RefreshSoon();
    }

    private void RefreshSoon() => (m_hasChanged, m_nextTick) = (true, 0);

    private void Event_PlayerEventEnrolmentsUpdated() => RefreshSoon();

    private void Event_EventSchedulesUpdated() => RefreshSoon();

    /// <summary>Who may take part depends on the player's level, league and drivers.</summary>
    private void Event_PlayerStateIngestUpdateComplete() => m_hasChanged = true;

    private void Event_OnEnterRunning() => m_eventInstances.ForEach(one => one.CacheStartOfRaceState());
}
