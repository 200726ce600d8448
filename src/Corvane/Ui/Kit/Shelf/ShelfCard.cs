using Corvane.Ui.Framework;

namespace Corvane.Ui.Kit;

/// <summary>A card on a <see cref="CardShelf"/>. One that is pressed comes to the middle; there a press does what the scene says.</summary>
public sealed class ShelfCard : Component
{
    /// <summary>How the card looks near the middle, and how further away; each has its size for the place where it belongs.</summary>
    private readonly RectTransform? m_nearLook;
    private readonly RectTransform? m_farLook;

    /// <summary>What is larger the further right the card stands, and by which share of its size from one place to the next.</summary>
    private readonly RectTransform? m_growing;
    private readonly float m_growth;
    private readonly CanvasGroup? m_group;
    private CardShelf m_shelf = null!;

    public Bindable<bool> IsChosen { get; } = new();

    public EngineEvent OnPressed { get; } = new();

    public void Action_Press()
    {
        if (m_shelf.Chosen == this)
        {
            OnPressed.Invoke();
        }
        else
        {
            m_shelf.Choose(this);
            QXSelectableController.Instance.OrNull()?.GoElsewhere();        // whoever clicks on at the same place goes on from card to card
        }
    }

    internal void Join(CardShelf shelf)
    {
        m_shelf = shelf;
        GetComponentInChildren<QXSelectable>(includeInactive: true).OrNull()?.SetNavigationAction(() => m_shelf.Choose(this));
    }

    /// <summary>Leads the keys here if they are at another one of the cards.</summary>
    internal void TakeSelection(IEnumerable<ShelfCard> cards)
    {
        if (QXSelectableController.Instance.OrNull() is { CurrentlySelected: { } selected } keys && cards.Any(card => card != this && selected.Transform.IsChildOf(card.Transform))
            && GetComponentInChildren<QXSelectable>(includeInactive: true) is { } control)
        {
            keys.SelectThis(control);
        }
    }

    internal void Place(float x, Vector2 size, float distance, float opacity)
    {
        SceneObject.SetActive(opacity > 0);
        m_group.OrNull()?.Alpha = opacity;
        var place = (RectTransform)Transform;
        (place.AnchoredPosition, place.SizeDelta) = (place.AnchoredPosition with { X = x }, size);
        bool isNear = Math.Abs(distance) < 0.5f;
        Fit(m_nearLook, isNear, size);
        Fit(m_farLook, !isNear, size);
        m_growing.OrNull()?.LocalScale = new Vector3(1 + (m_growth * distance));
    }

    /// <summary>Shows a look as large as the card has room for: on its way it has another shape than at rest.</summary>
    private static void Fit(RectTransform? look, bool isSeen, Vector2 size)
    {
        if (look.OrNull() is { } part)
        {
            part.SceneObject.SetActive(isSeen);
            part.LocalScale = new Vector3(Math.Min(size.X / part.SizeDelta.X, size.Y / part.SizeDelta.Y));
        }
    }
}
