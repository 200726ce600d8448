namespace Quillon;

/// <summary>Which subscribers a publication reaches: those that listen to every value, or to this one.</summary>
[Flags]
public enum MessageBroadcastType { Unbound = 1, Bound = 2, Both = 3 }
