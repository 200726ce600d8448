namespace Corvane.Data.LiveEvents;

/// <summary>When an event is announced on the whole screen: before it, at its start, while it runs, and at its end.</summary>
public enum EventAnnouncementType { None, Pre, Start, During, End }
