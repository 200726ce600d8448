namespace Corvane.Ui.Lists;

/// <summary>A list of any length whose entries are shown by a few copies of a template. The scroll view beside it says whether it runs down or to the right.</summary>
public abstract class QXRecyclingScrollRect<TElement, TEntry> : RecyclingList<TEntry, QXRecyclingHolder<TElement>>
    where TElement : QXRecyclingScrollRectElement<TEntry>
{
    private readonly TElement m_listEntryTemplate = null!;

    /// <summary>Shows other entries, from the first one on or where the list is.</summary>
    public void SetEntries(IReadOnlyList<TEntry> entryData, bool resetScroll)
    {
        Reset(entryData);
        if (resetScroll)
        {
            ScrollTo(0);
        }
    }

    /// <summary>Lets everything that is seen show its entry anew.</summary>
    public void ReloadAllData() => ForceUpdateVisibleItems();

    protected override QXRecyclingHolder<TElement> CreateHolder(int itemIndex)
    {
        TElement element = Instantiate(m_listEntryTemplate, Content);
        return new QXRecyclingHolder<TElement> { Element = element, Root = element.RectTransform };
    }

    protected override void UpdateHolder(QXRecyclingHolder<TElement> holder) => holder.Element.Initialise(Items[holder.ItemIndex]);
}
