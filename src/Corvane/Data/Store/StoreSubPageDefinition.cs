using Corvane.Localisation;
using Tarvo.Enums;

namespace Corvane.Data.Store;

/// <summary>A tab of the store.</summary>
public sealed class StoreSubPageDefinition(ClientDataApi.StoreSubPageDefinition record) : DataDefinition<StoreSubPages, StoreSubPageDefinition>, IComparable<StoreSubPageDefinition>
{
    public StoreSubPages StoreSubPage => record.StoreSubPage;

    public bool Enabled => record.Enabled;

    /// <summary>The heading; null for none.</summary>
    public string? Header => record.Label is { Name: not 0 } label ? StringTable.GetString(label.Name) : null;

    /// <summary>The place among the tabs, the lowest first.</summary>
    public int Priority => record.Priority;

    public int CompareTo(StoreSubPageDefinition? other) => other is null ? -1 : Priority.CompareTo(other.Priority);
}
