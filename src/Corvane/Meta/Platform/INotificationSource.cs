namespace Corvane.Meta.Platform;

/// <summary>A service that has news for the time in which nobody plays.</summary>
public interface INotificationSource
{
    /// <summary>The game goes to the background or ends: whatever comes about meanwhile is scheduled now.</summary>
    void ScheduleNotifications(NotificationManager notifications);
}
