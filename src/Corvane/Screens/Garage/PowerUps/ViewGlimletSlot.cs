using Corvane.Data.Cards;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Garage;

/// <summary>Marks a place of a set that does not take every power-up with the highest rarity that it takes.</summary>
public sealed class ViewGlimletSlot : ViewBase<ViewGlimletSlotParameters>
{
    /// <summary>Some power-ups are too rare for the place; one that takes all of them needs no mark.</summary>
    public Bindable<bool> IsLimited { get; } = new();

    public Bindable<Sprite?> Frame { get; } = new();

    public Bindable<Colour> Colour { get; } = new();

    protected override void OnSetup(ViewGlimletSlotParameters parameters)
    {
        RarityDefinition? rarity = RarityDefinition.Get(parameters.Rarity);
        IsLimited.Value = RarityDefinition.GetAll().Any(other => other.Order > rarity?.Order);
        (Frame.Value, Colour.Value) = (rarity?.FrameSprite, rarity?.BackgroundGradientStart ?? Engine.Colour.White);
    }
}
