using System.Text.Json;
using Corvane.Data;
using Corvane.Data.LiveEvents;
using Corvane.Meta.Platform;
using Tarvo.Enums;

namespace Corvane.Meta.LiveEvents;

public sealed partial class EventManager
{
    private const string KnownEventSaveKey = "knownEventSaveKey";
    private const string EventNotificationsSaveKey = "eventNotificationsSaveKey";
    private const string CharacterRewardViewedEventIdsSaveKey = "characterRewardViewedEventIdsSaveKey";

    private static readonly EventAnnouncementType[] s_announcements = [EventAnnouncementType.Pre, EventAnnouncementType.Start, EventAnnouncementType.During, EventAnnouncementType.End];

    private readonly List<string> m_knownEvents = [];
    private readonly Dictionary<EventAnnouncementType, List<string>> m_unseenAnnouncements = s_announcements.ToDictionary(type => type, _ => new List<string>());

    /// <summary>Whether each piece of news was seen.</summary>
    private readonly Dictionary<(EventNotificationType Type, string EventId), bool> m_eventNotifications = [];
    private readonly HashSet<string> m_characterRewardViewedEventIds = [];

    /// <summary>The next event that announces itself on the whole screen, or null.</summary>
    public EventInstance? GetNextEventAnnouncement() =>
        m_eventInstances.Where(one => CheckAnnouncements(one) != EventAnnouncementType.None).OrderBy(one => one.Definition.Priority).ThenBy(one => one.PrioritySortIndex).FirstOrDefault();

    /// <summary>The announcement of an event that the player has not seen yet. Whoever was not told of its start is told of that, also after half of its time.</summary>
    public EventAnnouncementType CheckAnnouncements(EventInstance instance)
    {
        return !IsUnseen(instance.Announcement) ? EventAnnouncementType.None
            : instance.Announcement == EventAnnouncementType.During && IsUnseen(EventAnnouncementType.Start) ? EventAnnouncementType.Start
            : instance.Announcement;

        bool IsUnseen(EventAnnouncementType type) => m_unseenAnnouncements.GetValueOrDefault(type)?.Contains(instance.EventId) == true;
    }

    public void MarkAnnouncementSeen(EventInstance instance)
    {
        if (m_unseenAnnouncements.GetValueOrDefault(instance.Announcement)?.Remove(instance.EventId) == true)
        {
            QXPropertyStore.SaveDelayed();
        }
    }

    /// <summary>How much the player has not seen yet, and what is most important of it; 0 for nothing.</summary>
    public EventNotificationType GetNotificationInfo(out int count)
    {
        EventNotificationType[] unseen = [.. m_eventNotifications.Where(one => CallsFor(one.Key.Type, GetEventInstance(one.Key.EventId), one.Value)).Select(one => one.Key.Type)];
        count = unseen.Length;
        return unseen.OrderBy(type => EventNotificationTypeDefinition.Get(type)?.Priority ?? int.MaxValue).FirstOrDefault();
    }

    /// <summary>Whether an event has begun that the player has not looked at yet.</summary>
    public bool IsStartUnseen(Events type) => m_eventInstances.Exists(one => one.Definition.EventType == type && m_eventNotifications.TryGetValue((EventNotificationType.Started, one.EventId), out bool isSeen) && !isSeen);

    /// <summary>The player has seen all news.</summary>
    public void ClearEventNotifications()
    {
        foreach ((EventNotificationType, string) one in m_eventNotifications.Keys.ToArray())
        {
            m_eventNotifications[one] = true;
        }
        QXPropertyStore.SaveDelayed();
    }

    /// <summary>Whether the player was shown the driver that an event is about.</summary>
    public bool HasViewedEventPage(string eventId) => m_characterRewardViewedEventIds.Contains(eventId);

    /// <summary>What an ended event has brought calls until it is collected, since nothing else tells of it; that it had begun is no news any more.</summary>
    private static bool CallsFor(EventNotificationType type, EventInstance? one, bool isSeen) =>
        one is { State: EventInstanceStates.Finished or EventInstanceStates.Closed } ? type == EventNotificationType.RewardAvailable && one.HasRewardToClaim() : !isSeen;

    /// <summary>Adds news once. Later news of an event make the earlier ones old.</summary>
    private void AddNotification(EventInstance one)
    {
        (string eventId, EventNotificationType type) = (one.EventId, one.Notification);
        if (type == 0 || !m_eventNotifications.TryAdd((type, eventId), false))
        {
            return;
        }
        if (type == EventNotificationType.Started)
        {
            NewsHistory.Tell(ClientNotificationCategory.EventStarted, (int)one.Definition.EventType);
        }
        EventNotificationType before = type switch
        {
            EventNotificationType.RewardAvailable => EventNotificationType.Started,
            EventNotificationType.Started => EventNotificationType.New,
            _ => 0,
        };
        if (m_eventNotifications.ContainsKey((before, eventId)))
        {
            m_eventNotifications[(before, eventId)] = true;
        }
    }

    /// <summary>Takes note of new events, and forgets those that are gone. Without a schedule, as offline, nothing is gone.</summary>
    private void Remember()
    {
        if (DataManager.EventSchedulesCRC == 0)
        {
            return;
        }
        string[] added = [.. m_eventInstancesByEventId.Keys.Except(m_knownEvents)];
        foreach (string id in added)
        {
            foreach (EventAnnouncementType type in s_announcements.Where(m_eventInstancesByEventId[id].Definition.HasInterstitialOfType))
            {
                m_unseenAnnouncements[type].Add(id);
            }
        }
        m_knownEvents.AddRange(added);
        if (m_knownEvents.RemoveAll(IsGone) + added.Length == 0)
        {
            return;
        }
        foreach (List<string> unseen in m_unseenAnnouncements.Values)
        {
            unseen.RemoveAll(IsGone);
        }
        foreach ((EventNotificationType, string EventId) old in m_eventNotifications.Keys.Where(one => IsGone(one.EventId)).ToArray())
        {
            m_eventNotifications.Remove(old);
        }
        m_characterRewardViewedEventIds.RemoveWhere(IsGone);
        QXPropertyStore.SaveDelayed();

        bool IsGone(string id) => !m_eventInstancesByEventId.ContainsKey(id);
    }

    private void Event_OnEventCharacterRewardViewed(string eventId)
    {
        if (GetEventInstance(eventId)?.State == EventInstanceStates.Running && m_characterRewardViewedEventIds.Add(eventId))
        {
            QXPropertyStore.SaveDelayed();
        }
    }

    private void OnPropertyStoreSave(QXPropertyList properties)
    {
        properties.AddProperty(KnownEventSaveKey, Write(m_knownEvents));
        properties.AddProperty(EventNotificationsSaveKey, JsonSerializer.Serialize(new SavedNews(
            [.. m_eventNotifications.GroupBy(one => one.Key.Type).Select(group => new SavedKind((int)group.Key, [.. group.Select(one => new SavedNotice(one.Key.EventId, one.Value))]))])));
        properties.AddProperty(CharacterRewardViewedEventIdsSaveKey, Write(m_characterRewardViewedEventIds));
        foreach ((EventAnnouncementType type, List<string> unseen) in m_unseenAnnouncements)
        {
            properties.AddProperty(type.ToString(), Write(unseen));
        }
    }

    private void OnPropertyStoreLoad(QXPropertyList properties, bool isNewFile)
    {
        Read(KnownEventSaveKey, m_knownEvents);
        Read(CharacterRewardViewedEventIdsSaveKey, m_characterRewardViewedEventIds);
        foreach ((EventAnnouncementType type, List<string> unseen) in m_unseenAnnouncements)
        {
            Read(type.ToString(), unseen);
        }
        m_eventNotifications.Clear();
        try
        {
            foreach (SavedKind kind in JsonSerializer.Deserialize<SavedNews>(properties.AsString(EventNotificationsSaveKey, "{}"))?.EventNotifications ?? [])
            {
                foreach (SavedNotice notice in kind.Value)
                {
                    m_eventNotifications[((EventNotificationType)kind.Key, notice.EventId)] = notice.Seen;
                }
            }
        }
        catch (JsonException failure)
        {
            QXOutput.LogError($"The news of events cannot be read: {failure.Message}");
        }

        void Read(string key, ICollection<string> ids)
        {
            ids.Clear();
            foreach (string id in properties.AsString(key).Split(',', StringSplitOptions.RemoveEmptyEntries))
            {
                ids.Add(id);
            }
        }
    }

    /// <summary>Ids as the save has them: each with a comma behind it.</summary>
    private static string Write(IEnumerable<string> ids) => string.Concat(ids.Select(id => id + ","));

    private sealed record SavedNews(SavedKind[]? EventNotifications);

    private sealed record SavedKind(int Key, SavedNotice[] Value);

    private sealed record SavedNotice(string EventId, bool Seen);
}
