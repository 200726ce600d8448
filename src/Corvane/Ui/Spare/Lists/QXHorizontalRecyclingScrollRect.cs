/*
 * Gives the base list its cross axis, Y, and the place of elements on it.
 */
namespace Corvane.Ui.Lists;

/// <summary>A long list that runs to the right.</summary>
public abstract class QXHorizontalRecyclingScrollRect<TElement, TEntry> : QXRecyclingScrollRect<TElement, TEntry>
    where TElement : QXRecyclingScrollRectElement<TEntry>
{
    private readonly VerticalAlignment m_childAlignment = VerticalAlignment.Middle;

    /// <summary>
    /// Turned round, as the base takes 0 for below: 0 gives 1, 1 gives 0.5 and 2 gives 0.
    /// </summary>
    protected override float Alignment => 1 - ((int)m_childAlignment / 2f);

    protected override int Across => 1;
}
