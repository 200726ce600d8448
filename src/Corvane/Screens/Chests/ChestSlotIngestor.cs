namespace Corvane.Screens.Chests;

/// <summary>Marks a place for boxes in a scene; it does nothing by itself.</summary>
public sealed class ChestSlotIngestor : Component;
