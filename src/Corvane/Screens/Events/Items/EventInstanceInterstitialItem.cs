using Corvane.Data.LiveEvents;

namespace Corvane.Screens.Events;

/// <summary>Marks an announcement of an event.</summary>
public sealed class EventInstanceInterstitialItem : NamedEventItem<EventInstanceInterstitialItem>
{
    public EventAnnouncementType EventAnnouncementType { get; private set; }
}
