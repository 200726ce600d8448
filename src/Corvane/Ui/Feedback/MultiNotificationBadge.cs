using Tarvo.Enums;

namespace Corvane.Ui.Feedback;

/// <summary>Counts the news of several kinds behind one button.</summary>
public sealed class MultiNotificationBadge : NotificationBadge
{
    private readonly ClientNotificationCategory[] m_validCategories = [];

    protected override int GetNotificationCount() => m_validCategories.Sum(GetCount);
}
