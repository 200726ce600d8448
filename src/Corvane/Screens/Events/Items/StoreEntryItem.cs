namespace Corvane.Screens.Events;

/// <summary>Marks an offer of an event in the store.</summary>
public sealed class StoreEntryItem : NamedEventItem<StoreEntryItem>;
