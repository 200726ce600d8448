using System.Globalization;
using Corvane.Backend;
using Corvane.Data.Progress;
using Corvane.Localisation;
using Tarvo.Enums;

namespace Corvane.Meta.Platform;

/// <summary>
/// Gives the device the news that come about while the game is in the background. Services schedule them when it goes there; all are dropped when it returns.
/// A desktop shows none of them.
/// </summary>
public sealed class NotificationManager : ComponentSingleton<NotificationManager>
{
    private readonly List<ScheduledNotification> m_scheduled = [];

    public IReadOnlyList<ScheduledNotification> Scheduled => m_scheduled;

    /// <summary>Schedules news that the player wants to have. What is past is no news any more.</summary>
    /// <param name="fireDate">By the server's clock.</param>
    /// <param name="notification">What they say.</param>
    /// <param name="stringArgs">The values in their text.</param>
    public void ScheduleNotification(DateTime fireDate, Notification notification, params string[] stringArgs)
    {
        if (fireDate > ServerTime.CurrentTime && NotificationDefinition.Get(notification) is { Enabled: true } definition)
        {
            Strings text = definition.NameStringIDs is { Count: > 0 } texts ? texts[Rng.Shared.Range(0, texts.Count)] : definition.NameStringID;
            m_scheduled.Add(new ScheduledNotification(fireDate, notification, string.Format(CultureInfo.CurrentCulture, StringTable.GetString(text), stringArgs)));
        }
    }

    protected override void OnApplicationPause(bool paused)
    {
        if (!paused)
        {
            m_scheduled.Clear();
        }
    }
}
