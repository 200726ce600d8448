namespace Corvane.Screens.Events;

/// <summary>Marks the shelf on which an event's offers stand.</summary>
public sealed class StoreHeaderItem : NamedEventItem<StoreHeaderItem>;
