using Corvane.Meta.LiveEvents;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Events;

/// <summary>The event that has brought something.</summary>
public sealed class EventRewardDialogParameters(EventInstance eventInstance) : GuiPageParameters
{
    public EventInstance EventInstance => eventInstance;
}
