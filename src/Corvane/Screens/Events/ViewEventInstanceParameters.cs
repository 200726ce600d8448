using Corvane.Meta.LiveEvents;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Events;

/// <summary>The event to show; null for none.</summary>
public sealed class ViewEventInstanceParameters(EventInstance? eventInstance) : ViewParameters
{
    public EventInstance? EventInstance => eventInstance;
}
