using Corvane.Meta.Platform;
using Tarvo.Enums;

namespace Corvane.Ui.Feedback;

/// <summary>Counts what is new or can be done behind the button on which it sits.</summary>
public class NotificationBadge : Component
{
    private readonly ClientNotificationCategory[] m_categories = [];

    public Bindable<int> Count { get; } = new();

    public Bindable<bool> HasNotifications { get; } = new();

    /// <summary>The only thing whose news count; null for all.</summary>
    protected virtual int? Payload => null;

    /// <summary>By default, the news of the given kinds that the player has not seen.</summary>
    protected virtual int GetNotificationCount() => m_categories.Sum(GetCount);

    protected int GetCount(ClientNotificationCategory category) => ProcessManager.GetSystemSafe<ClientNotificationManager>() is not { } news ? 0
        : Payload is { } thing ? news.GetNotificationCategoryPayload(category).Count(one => one == thing) : news.GetNotificationCategoryCounts(category);

    protected override void OnEnable()
    {
        ClientNotificationManager.OnNotificationsChanged += Refresh;
        QXEventDispatch.RegisterInterest("PlayerStateIngestUpdateComplete", this);
        Refresh();
    }

    protected override void OnDisable()
    {
        ClientNotificationManager.OnNotificationsChanged -= Refresh;
        QXEventDispatch.UnregisterAllInterests(this);
    }

    protected void Event_PlayerStateIngestUpdateComplete() => Refresh();

    protected void Refresh()
    {
        Count.Value = GetNotificationCount();
        HasNotifications.Value = Count > 0;
    }
}
