namespace Corvane.Ui.Lists;

/// <summary>A list of any length whose entries are shown by a few copies of a template, which stand at one of its sides or in its middle.</summary>
public abstract class QXRecyclingScrollRect<TElement, TEntry> : RecyclingList<TEntry, QXRecyclingHolder<TElement>>
    where TElement : QXRecyclingScrollRectElement<TEntry>
{
    private readonly TElement m_listEntryTemplate = null!;

    /// <summary>Free room within the list: left, bottom, right and top.</summary>
    private readonly Vector4 m_internalPadding;

    /// <summary>Where elements stand across the list: 0 is left and below, 1 right and above.</summary>
    protected abstract float Alignment { get; }

    /// <summary>The axis across the list: 0 for one that runs down.</summary>
    protected abstract int Across { get; }

    /// <summary>Shows other entries, from the first one on or where the list is.</summary>
    public void SetEntries(IReadOnlyList<TEntry> entryData, bool resetScroll)
    {
        Reset(entryData);
        if (resetScroll)
        {
            ScrollTo(0);
        }
        ContentReady();
    }

    /// <summary>Lets everything that is seen show its entry anew.</summary>
    public void ReloadAllData() => ForceUpdateVisibleItems();

    /// <summary>Comes when the elements show the new entries.</summary>
    protected virtual void ContentReady() { }

    protected override void Awake() => Padding = Across == 0 ? new Vector2(m_internalPadding.W, m_internalPadding.Y) : new Vector2(m_internalPadding.X, m_internalPadding.Z);

    protected override QXRecyclingHolder<TElement> CreateHolder(int itemIndex)
    {
        TElement element = Instantiate(m_listEntryTemplate, Content);
        PlaceAcross(element.RectTransform);
        return new QXRecyclingHolder<TElement> { Element = element, Root = element.RectTransform };
    }

    private void PlaceAcross(RectTransform element)
    {
        (Vector2 min, Vector2 max, Vector2 pivot, Vector2 position) = (element.AnchorMin, element.AnchorMax, element.Pivot, element.AnchoredPosition);
        (float before, float behind) = Across == 0 ? (m_internalPadding.X, m_internalPadding.Z) : (m_internalPadding.Y, m_internalPadding.W);
        min[Across] = max[Across] = pivot[Across] = Alignment;
        position[Across] = float.Lerp(before, -behind, Alignment);
        element.Place(new RectPlacement(min, max, pivot, element.SizeDelta, position));
    }

    protected override void UpdateHolder(QXRecyclingHolder<TElement> holder) => holder.Element.Initialise(Items[holder.ItemIndex]);
}
