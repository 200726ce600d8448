using System.Globalization;
using Corvane.Meta.Platform;
using Tarvo.Enums;

namespace Corvane.Ui.Feedback;

/// <summary>Counts what is new or can be done behind the button on which it sits.</summary>
public class NotificationBadge : Component
{
    /// <summary>The badge has room for two digits.</summary>
    private const int MostShown = 99;

    private readonly ClientNotificationCategory[] m_categories = [];

    public Bindable<bool> HasNotifications { get; } = new();

    public Bindable<string> NotificationText { get; } = new("");

    /// <summary>By default, the news of the given kinds that the player has not seen.</summary>
    protected virtual int GetNotificationCount() =>
        ProcessManager.GetSystemSafe<ClientNotificationManager>() is { } news ? m_categories.Sum(news.GetNotificationCategoryCounts) : 0;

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

    private void Event_PlayerStateIngestUpdateComplete() => Refresh();

    private void Refresh()
    {
        int count = GetNotificationCount();
        (HasNotifications.Value, NotificationText.Value) = (count > 0, Math.Min(count, MostShown).ToString(CultureInfo.CurrentCulture));
    }
}
