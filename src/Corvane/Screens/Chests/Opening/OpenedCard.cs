namespace Corvane.Screens.Chests;

/// <summary>The place beside a box for a card that is still in it, or has come out of it.</summary>
public sealed class OpenedCard : Component
{
    private readonly GatchaCardView m_card = null!;

    public void Show(GatchaCardViewParameters card)
    {
        m_card.Setup(card);
        m_card.SetActive(true);
    }
}
