using System.Text.Json;
using Corvane.Backend.Player;
using Corvane.Meta.Economy;
using Corvane.Meta.LiveEvents;
using Corvane.Meta.Progress;
using Tarvo.Enums;

namespace Corvane.Meta.Platform;

/// <summary>Keeps on this device what was new for the player lately, also after the player has looked at it.</summary>
public sealed class NewsHistory : ISystem
{
    private const int MostEntries = 20;
    private const string EntriesKey = "NewsEntries", KnownKey = "KnownNews";

    /// <summary>What there are words for. The rest of what is new shows elsewhere.</summary>
    private static readonly HashSet<ClientNotificationCategory> s_told =
    [
        ClientNotificationCategory.NewDrivers, ClientNotificationCategory.NewGlimlets, ClientNotificationCategory.NewCarParts, ClientNotificationCategory.NewProfileItems,
        ClientNotificationCategory.NewMissions, ClientNotificationCategory.StoreEvents, ClientNotificationCategory.TierUp, ClientNotificationCategory.SeasonStarted,
        ClientNotificationCategory.SeasonEndingSoon, ClientNotificationCategory.SeasonResult, ClientNotificationCategory.SeasonRewardEarned,
        ClientNotificationCategory.SeasonRewardUpgraded, ClientNotificationCategory.SeasonPrestigeEarned, ClientNotificationCategory.EventRewards,
    ];

    /// <summary>What tells that something waits, which the player fetches.</summary>
    private static readonly HashSet<ClientNotificationCategory> s_fetched = [ClientNotificationCategory.DailyFreeGiftAvailable, ClientNotificationCategory.QuestCompleted];

    private readonly List<NewsEntry> m_entries = [];

    /// <summary>What the server still lists and stands in the entries already, or has left them again.</summary>
    private HashSet<ClientNotification> m_known = [];

    public NewsHistory()
    {
        ProcessManager.SubscribeToAction(this, SystemAction.Initialise, _ =>
        {
            QXPropertyStore.AddHandlers(OnPropertyStoreLoad, OnPropertyStoreSave);
            QXEventDispatch.RegisterInterest(EventNames.ClientNotificationsUpdated, this);
            Event_ClientNotificationsUpdated();
        });
        ProcessManager.SubscribeToAction(this, SystemAction.Shutdown, _ =>
        {
            QXPropertyStore.RemoveHandlers(OnPropertyStoreLoad, OnPropertyStoreSave);
            QXEventDispatch.UnregisterAllInterests(this);
        });
    }

    /// <summary>The newest first, without what the player has fetched.</summary>
    public IReadOnlyList<NewsEntry> Entries => [.. m_entries.Where(static one => !s_fetched.Contains(one.Category) || one.Payloads.Any(thing => IsWaiting(one.Category, thing)))];

    /// <summary>Whether the player has neither read of it nor looked at the thing itself.</summary>
    public static bool IsUnread(NewsEntry entry) => !entry.IsRead && entry.Payloads.Any(one => IsWaiting(entry.Category, one));

    /// <summary>Takes note of something that the game has found out without a notice of the server.</summary>
    public static void Tell(ClientNotificationCategory category, int payload)
    {
        if (ProcessManager.GetSystemSafe<NewsHistory>() is { } news)
        {
            news.Add(category, payload);
            ClientNotificationManager.OnNotificationsChanged.Invoke();
            QXPropertyStore.SaveDelayed();
        }
    }

    public void MarkAllRead()
    {
        for (int i = 0; i < m_entries.Count; i++)
        {
            m_entries[i] = m_entries[i] with { IsRead = true };
        }
        // no other page tells of these
        ProcessManager.GetSystemSafe<ClientNotificationManager>()?.MarkCategorySeen(ClientNotificationCategory.EventRewards);
        ClientNotificationManager.OnNotificationsChanged.Invoke();
    }

    private void Event_ClientNotificationsUpdated()
    {
        IReadOnlyList<ClientNotification> listed = PlayerStateManager.Instance.OrNull()?.LocalPlayerState.ClientNotifications ?? [];
        foreach (ClientNotification one in listed.Where(one => s_told.Contains(one.NotificationCategory) && !m_known.Contains(one)))
        {
            Add(one.NotificationCategory, one.Payload);
        }
        m_known = [.. listed];
    }

    /// <summary>Events have a line each, other things of one kind are told together. The gift of today is told in place of yesterday's.</summary>
    private void Add(ClientNotificationCategory category, int payload)
    {
        m_entries.RemoveAll(one => s_fetched.Contains(category) && one.Category == category && one.Payloads.All(thing => thing == payload));
        if (m_entries is [{ IsRead: false } last, ..] && last.Category == category && category != ClientNotificationCategory.EventStarted)
        {
            m_entries[0] = last with { Payloads = [.. last.Payloads, payload] };
        }
        else
        {
            m_entries.Insert(0, new NewsEntry(category, [payload], IsRead: false));
        }
        m_entries.RemoveRange(Math.Min(m_entries.Count, MostEntries), Math.Max(0, m_entries.Count - MostEntries));
    }

    private static bool IsWaiting(ClientNotificationCategory category, int payload) => category switch
    {
        ClientNotificationCategory.DailyFreeGiftAvailable => FreeGiftManager.IsAnyGiftCollectable,
        ClientNotificationCategory.QuestCompleted => QuestsManager.AllQuestSlots.Any(slot => QuestsManager.GetQuest(slot) is { PredictedStatus: QuestStatus.Complete } quest && (int)quest.Quest == payload),
        ClientNotificationCategory.EventStarted => EventManager.Instance.OrNull()?.IsStartUnseen((Events)payload) == true,
        _ => ProcessManager.GetSystemSafe<ClientNotificationManager>()?.IsNotificationActive(category, payload) == true,
    };

    private void OnPropertyStoreLoad(QXPropertyList properties, bool isNewFile)
    {
        m_entries.Clear();
        m_entries.AddRange(Read<NewsEntry>(properties, EntriesKey));
        m_known = [.. Read<ClientNotification>(properties, KnownKey)];
    }

    private void OnPropertyStoreSave(QXPropertyList properties)
    {
        properties.AddProperty(EntriesKey, JsonSerializer.Serialize(m_entries));
        properties.AddProperty(KnownKey, JsonSerializer.Serialize(m_known));
    }

    private static IReadOnlyList<T> Read<T>(QXPropertyList properties, string key)
    {
        try
        {
            return properties.AsString(key) is { Length: > 0 } text ? JsonSerializer.Deserialize<T[]>(text) ?? [] : [];
        }
        catch (JsonException failure)
        {
            QXOutput.LogError($"The player's news cannot be read: {failure.Message}");
            return [];
        }
    }
}
