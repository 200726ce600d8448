using Corvane.Localisation;
using Tarvo.Enums;
using Record = ClientDataApi.StoreLayoutDefinition;

namespace Corvane.Data.Store;

/// <summary>A section of the store's pages, with the bundles that it offers.</summary>
public sealed class StoreLayoutDefinition(Record record) : IComparable<StoreLayoutDefinition>
{
    private readonly ClientDataApi.StoreLayoutElementDefinition? m_layoutElementDefinitionData =
        DataManager.GameDefinitions?.StoreLayoutElements?.FirstOrDefault(element => element?.StoreLayoutElements == record.StoreLayoutElements);

    public StoreSubPages StoreSubPage => record.StoreSubPage;

    /// <summary>The name by which live events show or hide it.</summary>
    public string StoreSection => record.StoreSection ?? "";

    /// <summary>It is hidden unless a live event shows it.</summary>
    public bool EventOnly => record.EventOnly;

    /// <summary>The heading; null for none.</summary>
    public string? Header => record.Label is { Name: not 0 } label ? StringTable.GetString(label.Name) : null;

    /// <summary>The place among the sections, the lowest first.</summary>
    public int Priority => record.Priority;

    /// <summary>The name of the template that shows the section.</summary>
    public string UITemplate => m_layoutElementDefinitionData?.UiTemplate ?? "";

    public int MaxElements => m_layoutElementDefinitionData?.MaxElements ?? 0;

    public IReadOnlyList<StoreBundles> Contents => record.Content ?? [];

    public Notification Notification => record.Notification;

    /// <summary>This device has none of the stores that some sections are meant for.</summary>
    public bool ValidForPlatform => record.Platform == 0;

    public int CompareTo(StoreLayoutDefinition? other) => other is null ? -1 : Priority.CompareTo(other.Priority);
}
