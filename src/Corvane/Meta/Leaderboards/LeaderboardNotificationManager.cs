using Corvane.Backend;
using Corvane.Data;
using Corvane.Meta.Platform;
using Tarvo.Enums;

namespace Corvane.Meta.Leaderboards;

/// <summary>Schedules the news of the boards: a new week, and a reward that waits or will.</summary>
public sealed class LeaderboardNotificationManager : Component, INotificationSource
{
    private static readonly LeaderboardIdentifier[] s_weekly = [LeaderboardIdentifier.RunWins, LeaderboardIdentifier.TimeTrial];

    public void ScheduleNotifications(NotificationManager notifications)
    {
        if (ProcessManager.GetSystemSafe<LeaderboardProvider>() is not { } boards)
        {
            return;
        }
        DateTime later = ServerTime.CurrentTime.AddMinutes(GlobalSettingsManager.LeaderboardNotificationDelayMinutes);
        Schedule(Notification.NewLeaderboard, boards.IsFirstTimeLeaderboard, static _ => true);
        Schedule(Notification.LeaderboardRewardReady, boards.IsRewardAvailable, board => boards.TryGetLocalLeaderboardEntryScore(board, out long score) && score > 0);

        // what is there already comes a little later, what the end of a week brings comes then
        void Schedule(Notification notification, Func<LeaderboardIdentifier, bool> isThere, Func<LeaderboardIdentifier, bool> comesAtTheEnd)
        {
            DateTime? time = s_weekly.Any(isThere) ? later
                : s_weekly.Where(comesAtTheEnd).Min(board => boards.TryGetLeaderboardTimeLeft(board, out TimeSpan left) ? ServerTime.CurrentTime + left : (DateTime?)null);
            if (time is { } fireDate)
            {
                notifications.ScheduleNotification(fireDate, notification);
            }
        }
    }
}
