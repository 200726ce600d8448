using Corvane.Data.LiveEvents;
using Corvane.Meta.LiveEvents;
using Corvane.Screens.Flow;

namespace Corvane.Screens.Events;

/// <summary>Lets new events announce themselves over the home page.</summary>
public static class EventNews
{
    /// <summary>Shows the next announcement, if there is one, and tells whether there was.</summary>
    public static bool TryAnnounce(Action? callback)
    {
        if (AppFlow.Offline || EventManager.Instance.OrNull() is not { } events || events.GetNextEventAnnouncement() is not { } announced)
        {
            return false;
        }
        EventAnnouncementType announcement = events.CheckAnnouncements(announced);
        events.MarkAnnouncementSeen(announced);
        EventDetailsDialog.Open(announced, announcement);
        callback?.Invoke();
        return true;
    }
}
