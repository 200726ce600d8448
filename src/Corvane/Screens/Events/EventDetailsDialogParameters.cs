using Corvane.Data.LiveEvents;
using Corvane.Meta.LiveEvents;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Events;

/// <summary>The event to tell about.</summary>
/// <param name="eventInstance">The event.</param>
/// <param name="announcement">What the event announces by itself; None when the player has asked for it.</param>
public sealed class EventDetailsDialogParameters(EventInstance eventInstance, EventAnnouncementType announcement = EventAnnouncementType.None) : GuiPageParameters
{
    public EventInstance EventInstanceData => eventInstance;

    public EventAnnouncementType Announcement => announcement;
}
