using Corvane.Data.Cards;
using Tarvo.Enums;

namespace Corvane.Ui.Binding;

/// <summary>Name and picture of a card that makes a driver better.</summary>
public sealed class BinderNodeTuneUpCardDefinition : BinderNode
{
    public BindReference<TuneUpCard> Input { get; } = new();

    public Bindable<string> CardName { get; } = new("");

    public Bindable<Sprite?> Icon { get; } = new();

    protected override void Refresh()
    {
        if (TuneUpCardDefinition.Get(Input.Value) is { } card)
        {
            (CardName.Value, Icon.Value) = (card.Name, card.Icon);
        }
    }
}
