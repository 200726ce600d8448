using Corvane.Data.Cards;
using Corvane.Data.Drivers;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Garage;

/// <summary>The card of a kart part away from its kart, such as in an offer: it tells whom the part fits.</summary>
public class ViewCarPartDefinition : ViewBase<ViewCarPartDefinitionParameters>
{
    private readonly ViewCharacterDefinition? m_characterView;

    public Bindable<string> PartName { get; } = new("");

    public Bindable<Sprite?> Icon { get; } = new();

    public Bindable<string> RarityName { get; } = new("");

    public Bindable<Sprite?> RarityIcon { get; } = new();

    protected override void OnSetup(ViewCarPartDefinitionParameters parameters)
    {
        CarPartDefinition definition = CarPartDefinition.Get(parameters.CarPart)!;
        RarityDefinition? rarity = RarityDefinition.Get(definition.Rarity);
        (PartName.Value, Icon.Value) = (definition.Name, definition.IconSprite);
        (RarityName.Value, RarityIcon.Value) = (rarity?.Name ?? "", rarity?.FrameSprite);
        m_characterView.OrNull()?.Refresh(new ViewCharacterDefinitionParameters(definition.Character));
    }
}
