using Quillon;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>Which kind of figures a card shows, and what they are made of: now, and with a change.</summary>
public sealed class TuneUpCardViewParameters(GachaCardType cardType) : ViewParameters
{
    private readonly List<IStatModifier> m_baseStatModifiers = [];
    private readonly List<IStatModifier> m_boostedStatModifiers = [];

    public GachaCardType GachaCardType => cardType;

    public IReadOnlyList<IStatModifier> BaseStatModifiers => m_baseStatModifiers;

    public IReadOnlyList<IStatModifier> BoostedStatModifiers => m_boostedStatModifiers;

    /// <param name="modifier">What counts now.</param>
    /// <param name="includeInTotal">Whether it still counts with the change.</param>
    public TuneUpCardViewParameters AddBaseStatModifier(IStatModifier modifier, bool includeInTotal)
    {
        m_baseStatModifiers.Add(modifier);
        return includeInTotal ? AddBoostedStatModifier(modifier) : this;
    }

    /// <summary>Adds what only counts with the change.</summary>
    public TuneUpCardViewParameters AddBoostedStatModifier(IStatModifier modifier)
    {
        m_boostedStatModifiers.Add(modifier);
        return this;
    }
}
