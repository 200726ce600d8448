using Corvane.Meta.Platform;
using Corvane.Ui.Feedback;

namespace Corvane.Screens.News;

/// <summary>Counts the news that the player has not read.</summary>
public sealed class NewsBadge : NotificationBadge
{
    protected override int GetNotificationCount() => ProcessManager.GetSystemSafe<NewsHistory>()?.Entries.Count(NewsHistory.IsUnread) ?? 0;
}
