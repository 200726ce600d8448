using Corvane.Meta.LiveEvents;

namespace Corvane.Screens.Events;

/// <summary>The event for which a race counted; null when it counted for none.</summary>
public sealed class ViewRunStatSummaryParameters(EventInstance? eventInstance) : ViewParameters
{
    public EventInstance? EventInstance => eventInstance;
}
