using Corvane.Data.LiveEvents;
using Corvane.Meta.LiveEvents;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Events;

/// <summary>The event to show; null for none.</summary>
/// <param name="eventInstance">The event.</param>
/// <param name="announcement">The announcement whose text and picture the event shows, if it has them.</param>
public sealed class ViewEventInstanceParameters(EventInstance? eventInstance, EventAnnouncementType announcement = EventAnnouncementType.None) : ViewParameters
{
    public EventInstance? EventInstance => eventInstance;

    public EventAnnouncementType Announcement => announcement;
}
