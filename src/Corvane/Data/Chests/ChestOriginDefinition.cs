using Tarvo.Enums;

namespace Corvane.Data.Chests;

/// <summary>Where chests come from, and how many of them may wait there.</summary>
public sealed class ChestOriginDefinition(ClientDataApi.ChestOriginDefinition record)
{
    public ChestOrigin Origin => record.ChestOrigin;

    public int MaxChestsStack => record.MaxChests;

    /// <summary>The player decides when they are unlocked.</summary>
    public bool Unlockable => record.Unlockable;

    public int SortOrder => record.SortOrder;
}
