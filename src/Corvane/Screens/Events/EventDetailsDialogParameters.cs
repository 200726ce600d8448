using Corvane.Meta.LiveEvents;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Events;

/// <summary>The event to tell about.</summary>
/// <param name="eventInstance">The event.</param>
/// <param name="isAnnouncement">The event announces itself: the player has not asked for it.</param>
public sealed class EventDetailsDialogParameters(EventInstance eventInstance, bool isAnnouncement = false) : GuiPageParameters
{
    public EventInstance EventInstanceData => eventInstance;

    public bool IsAnnouncement => isAnnouncement;
}
