using Corvane.Meta.LiveEvents;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Events;

/// <summary>The event in which the player wants to take part.</summary>
public sealed class EventEntryDialogParameters(EventInstance eventInstance) : GuiPageParameters
{
    public EventInstance EventInstance => eventInstance;
}
