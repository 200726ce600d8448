namespace Corvane.Ui.Lists;

/// <summary>A long list that runs down.</summary>
public abstract class QXVerticalRecyclingScrollRect<TElement, TEntry> : QXRecyclingScrollRect<TElement, TEntry>
    where TElement : QXRecyclingScrollRectElement<TEntry>
{
    private readonly HorizontalAlignment m_childAlignment = HorizontalAlignment.Center;

    protected override float Alignment => (int)m_childAlignment / 2f;

    protected override int Across => 0;
}
