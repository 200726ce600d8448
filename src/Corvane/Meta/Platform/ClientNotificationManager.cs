using Corvane.Backend.Player;
using Corvane.Backend.Requests;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Meta.Platform;

/// <summary>Counts what is new for the player, for the badges of the menus, and tells the server what was seen.</summary>
public sealed class ClientNotificationManager : ISystem
{
    private readonly HashSet<ClientNotification> m_seen = [];
    private readonly HashSet<ClientNotification> m_unsent = [];

    private static IReadOnlyList<ClientNotification> Listed => PlayerStateManager.Instance.OrNull()?.LocalPlayerState.ClientNotifications ?? [];

    public ClientNotificationManager()
    {
        ProcessManager.SubscribeToAction(this, SystemAction.Initialise, _ => QXEventDispatch.RegisterInterest(EventNames.ClientNotificationsUpdated, this));
        ProcessManager.SubscribeToAction(this, SystemAction.Shutdown, _ => QXEventDispatch.UnregisterAllInterests(this));
    }

    /// <summary>The counts may be others now.</summary>
    public static FastAction? OnNotificationsChanged { get; set; }

    /// <summary>What is new in a category, as the category counts.</summary>
    public IReadOnlyList<int> GetNotificationCategoryPayload(ClientNotificationCategory category) =>
        [.. Listed.Where(one => one.NotificationCategory == category && !m_seen.Contains(one)).Select(one => one.Payload)];

    /// <summary>How much is new in a category.</summary>
    public int GetNotificationCategoryCounts(ClientNotificationCategory category) => GetNotificationCategoryPayload(category).Count;

    /// <summary>Whether one thing is new.</summary>
    public bool IsNotificationActive(ClientNotificationCategory category, int payload) => GetNotificationCategoryPayload(category).Contains(payload);

    /// <summary>Forgets what the player has looked at, at once. What the server cannot hear of now, it hears when it has news the next time.</summary>
    public void MarkNotificationsOfCategorySeen(ClientNotificationCategory category, IEnumerable<int> payloads)
    {
        ClientNotification[] seen = [.. payloads.Select(payload => new ClientNotification(category, payload)).Where(one => Listed.Contains(one) && m_seen.Add(one))];
        if (seen.Length > 0)
        {
            m_unsent.UnionWith(seen);
            Send();
            OnNotificationsChanged.Invoke();
        }
    }

    /// <summary>Forgets everything that is new in a category.</summary>
    public void MarkCategorySeen(ClientNotificationCategory category) => MarkNotificationsOfCategorySeen(category, GetNotificationCategoryPayload(category));

    private void Send()
    {
        ClientNotification[] sent = [.. m_unsent];
        m_unsent.Clear();
        PlayerRequest.Post(
            Endpoints.PlayerMarkClientNotificationsSeen,
            new MarkClientNotificationsSeenRequest
            {
                ClientNotifications = [.. sent.Select(one => new PlayerClientNotification { ClientNotificationCategory = one.NotificationCategory, Payload = one.Payload })],
            },
            UpdateTypes.ClientNotificationsMarkedSeen,
            update =>
            {
                if (update is null)
                {
                    m_unsent.UnionWith(sent);
                }
                else
                {
                    // The same thing may be new once more later.
                    m_seen.ExceptWith(sent);
                }
            });
    }

    private void Event_ClientNotificationsUpdated()
    {
        if (m_unsent.Count > 0 && !RESTClient.IsOffline)
        {
            Send();
        }
        OnNotificationsChanged.Invoke();
    }
}
