namespace Corvane.Screens.Events;

/// <summary>Marks a banner of an event.</summary>
public sealed class EventInstanceBannerItem : NamedEventItem<EventInstanceBannerItem>;
