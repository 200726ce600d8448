using Tarvo.Enums;

namespace Corvane.Backend.Player;

/// <summary>The client's copy of one record of the player's state.</summary>
public abstract class StateValueContainer<TUpdateType>
{
    /// <summary>
    /// Applies a change: an increment adds what the record names, a set replaces what the record holds or marks as set.
    /// In reverse, an increment is taken back and a set does nothing.
    /// </summary>
    public abstract void IngestUpdate(TUpdateType record, UpdateOperations operation, bool reverse);

    /// <summary>A record of everything that is known.</summary>
    public abstract TUpdateType ToRecord();
}
