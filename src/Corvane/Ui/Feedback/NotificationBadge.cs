using System.Globalization;
using Corvane.Localisation;
using Corvane.Meta.Platform;
using Tarvo.Enums;

namespace Corvane.Ui.Feedback;

/// <summary>Counts what is new or can be done behind the button on which it sits.</summary>
public class NotificationBadge : Component
{
    private readonly ClientNotificationCategory[] m_categories = [];

    /// <summary>What the badge says; without it the number.</summary>
    private readonly Strings m_badgeTextID;

    public Bindable<int> Count { get; } = new();

    public Bindable<bool> HasNotifications { get; } = new();

    public Bindable<string> BadgeText { get; } = new("");

    /// <summary>The only thing whose news count; null for all.</summary>
    protected virtual int? Payload => null;

    /// <summary>By default, the news of the given kinds that the player has not seen.</summary>
    protected virtual int GetNotificationCount() => m_categories.Sum(GetCount);

    protected int GetCount(ClientNotificationCategory category) => ProcessManager.GetSystemSafe<ClientNotificationManager>() is not { } news ? 0
        : Payload is { } thing ? news.GetNotificationCategoryPayload(category).Count(one => one == thing) : news.GetNotificationCategoryCounts(category);

    protected override void OnEnable()
    {
        ClientNotificationManager.OnNotificationsChanged += Refresh;
        QXEventDispatch.RegisterInterest(EventNames.PlayerStateIngestUpdateComplete, this);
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
        if (HasNotifications)
        {
            BadgeText.Value = m_badgeTextID != 0 ? StringTable.GetString(m_badgeTextID) : Count.Value.ToString("n0", CultureInfo.CurrentCulture);
        }
    }
}
