using Corvane.Backend;
using Corvane.Backend.Player;
using Corvane.Data;
using Corvane.Localisation;
using Corvane.Meta.LiveEvents;
using Tarvo.Enums;

namespace Corvane.Meta.Platform;

/// <summary>Schedules the news that belong to no single service: the invitation to come back, live events that begin and end, trophies that count twice again.</summary>
public sealed class GeneralNotificationScheduler : Component, INotificationSource
{
    private static DateTime Now => ServerTime.CurrentTime;

    public void ScheduleNotifications(NotificationManager notifications)
    {
        if (GlobalSettingsManager.LocalReturnInDays is > 0 and int days)
        {
            notifications.ScheduleNotification(Now.AddDays(days), Notification.PlayReminder);
        }
        ScheduleEventNotifications(notifications);
        if (PlayerStateManager.Instance.OrNull()?.LocalPlayerState.TryGetNextDoubleTrophyResetTime(GlobalSettingsManager.DoubleTrophyRaceRewardResetMinutes, out DateTime reset) == true)
        {
            notifications.ScheduleNotification(reset, Notification.DoubleTrophyRefresh);
        }
    }

    private static void ScheduleEventNotifications(NotificationManager notifications)
    {
        EventInstance[] visible = [.. (EventManager.Instance.OrNull()?.GetEventInstances() ?? []).Where(one => one.IsVisible)];
        if (GlobalSettingsManager.EventEndsInHours is > 0 and int hours && FindNext(visible.Where(one => one.EventGroup == 0 && one.IsEnrolledOnServer), one => one.EndTime?.AddHours(-hours)) is { } end)
        {
            notifications.ScheduleNotification(end.Time, end.Count > 1 ? Notification.EventsEnding : Notification.EventEnding);
        }

        EventInstance[] challenges = [.. visible.Where(one => one.EventGroup == EventGroup.CommunityChallenge)];
        Schedule(Notification.CommunityChallengeStarted, one => one.StartTime);
        Schedule(Notification.CommunityChallengeMidPoint, one => one.StartTime + ((one.EndTime - one.StartTime) / 2));
        if (GlobalSettingsManager.CommunityChallengeAlmostOverInDays is > 0 and int left)
        {
            Schedule(Notification.CommunityChallengeAlmostOver, one => one.IsEnrolledOnServer ? one.EndTime?.AddDays(-left) : null);
        }
        if (GlobalSettingsManager.CommunityChallengeUnclaimedRewardInDays is > 0 and int patience)
        {
            Schedule(Notification.CommunityChallengeRewardReady, one => one.HasRewardToClaim(EventEffectTypes.ProgressOnEnd) ? Now.AddDays(patience) : null);
        }

        void Schedule(Notification notification, Func<EventInstance, DateTime?> time)
        {
            if (FindNext(challenges, time) is { } next)
            {
                notifications.ScheduleNotification(next.Time, notification, StringTable.GetString(next.First.Definition.NameID));
            }
        }
    }

    /// <summary>The earliest moment that is still to come, the first event that has it, and how many do.</summary>
    private static (DateTime Time, EventInstance First, int Count)? FindNext(IEnumerable<EventInstance> events, Func<EventInstance, DateTime?> time) => events
        .Select(one => (Time: time(one), Event: one)).Where(one => one.Time > Now)
        .GroupBy(one => one.Time!.Value, one => one.Event).MinBy(group => group.Key) is { } next ? (next.Key, next.First(), next.Count()) : null;
}
