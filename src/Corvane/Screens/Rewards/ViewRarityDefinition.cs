using Corvane.Data.Cards;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Rewards;

/// <summary>Colours, frame, name and pips of a rarity, for badges and cards.</summary>
public sealed class ViewRarityDefinition : ViewBase<ViewRarityDefinitionParameters>
{
    public Bindable<Colour> BackgroundGradientStartColor { get; } = new();

    public Bindable<Colour> BackgroundGradientEndColor { get; } = new();

    public Bindable<Colour> TitleColor { get; } = new();

    public Bindable<Colour> SubtitleColor { get; } = new();

    public Bindable<Colour> PanelColor { get; } = new();

    /// <summary>The colours of its name from top to bottom.</summary>
    public Bindable<Gradient?> TextGradient { get; } = new();

    public Bindable<Sprite?> FrameSprite { get; } = new();

    public Bindable<Sprite?> SecondaryFrameSprite { get; } = new();

    public Bindable<string> RarityName { get; } = new("");

    public Bindable<Strings> RarityNameStringID { get; } = new();

    /// <summary>One for the most common rarity.</summary>
    public Bindable<int> Pips { get; } = new();

    protected override void OnSetup(ViewRarityDefinitionParameters parameters)
    {
        if (RarityDefinition.Get(parameters.Rarity) is not { } rarity)
        {
            return;
        }
        (BackgroundGradientStartColor.Value, BackgroundGradientEndColor.Value) = (rarity.BackgroundGradientStart, rarity.BackgroundGradientEnd);
        (TitleColor.Value, SubtitleColor.Value, PanelColor.Value) = (rarity.TitleColor, rarity.SubtitleColor, rarity.PanelColor);
        TextGradient.Value = rarity.ColourAsset.OrNull()?.PrimaryTextGradient;
        (FrameSprite.Value, SecondaryFrameSprite.Value) = (rarity.FrameSprite, rarity.SecondFrameSprite);
        (RarityName.Value, RarityNameStringID.Value, Pips.Value) = (rarity.Name, rarity.NameStringID, rarity.Order + 1);
    }
}
