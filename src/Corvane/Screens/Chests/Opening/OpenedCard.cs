using Corvane.Meta.Economy;

namespace Corvane.Screens.Chests;

/// <summary>The place beside a box for a card that is still in it, or has come out of it.</summary>
public sealed class OpenedCard : Component
{
    private readonly GatchaCardView m_card = null!;

    public void Show(GatchaCardDelta card)
    {
        m_card.Setup(new GatchaCardViewParameters(card));
        m_card.SetActive(true);
    }
}
