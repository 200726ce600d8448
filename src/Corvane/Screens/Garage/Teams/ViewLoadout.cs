using Corvane.Ui.Framework;

namespace Corvane.Screens.Garage;

/// <summary>The cards of a team or a set, one for each place.</summary>
public abstract class ViewLoadout<TParameters, TCard> : ViewBase<TParameters>
    where TParameters : ViewParameters
    where TCard : ViewBase
{
    private readonly TCard[] m_slots = [];

    /// <summary>Whether nothing at all is seen of an empty one.</summary>
    private readonly bool m_hideWhenUnpoluated;

    public IReadOnlyList<TCard> Slots => m_slots;

    /// <summary>Sets up the first cards, one for each entry, and hides the others.</summary>
    protected void Show(IReadOnlyList<ViewParameters> entries)
    {
        SetActive(entries.Count > 0 || !m_hideWhenUnpoluated);
        for (int i = 0; i < m_slots.Length; i++)
        {
            m_slots[i].SetActive(i < entries.Count);
            if (i < entries.Count)
            {
                m_slots[i].Refresh(entries[i]);
            }
        }
    }

    protected override void OnShutdown() => Array.ForEach(m_slots, card => card.Shutdown());
}
