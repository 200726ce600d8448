using Corvane.Data.Cards;
using Corvane.Data.PowerUps;
using Corvane.Meta.Roster;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>What the game tells about a power-up: picture, name, text and rarity. Each card shows what its template has room for.</summary>
public class ViewGlimletDefinition : ViewBase<ViewGlimletDefinitionParameters>
{
    private static readonly Dictionary<GlimletCategory, Colour> s_categoryColours = new()
    {
        [GlimletCategory.Projectile] = Colour.Parse("#FFD8CF"),
        [GlimletCategory.Placeable] = Colour.Parse("#FFE9B0"),
        [GlimletCategory.Boost] = Colour.Parse("#CDF2F4"),
        [GlimletCategory.Shield] = Colour.Parse("#ECD6FF"),
        [GlimletCategory.ScreenEffect] = Colour.Parse("#D6E6FF"),
    };

    private readonly Image? m_background;
    private readonly Image? m_icon;
    private readonly Text? m_name;

    public Bindable<string> Description { get; } = new("");

    /// <summary>What it does, in a film.</summary>
    public Bindable<VideoClip?> AbilityVideo { get; } = new();

    public Bindable<string> RarityName { get; } = new("");

    public Bindable<Sprite?> RarityIcon { get; } = new();

    /// <summary>What lies behind the picture.</summary>
    public Bindable<Colour> PanelColour { get; } = new();

    public Glimlet Glimlet => ((ViewGlimletDefinitionParameters)ViewParameters!).Glimlet;

    protected override void OnSetup(ViewGlimletDefinitionParameters parameters)
    {
        GlimletDefinition definition = GlimletDefinition.Get(parameters.Glimlet)!;
        if (m_background != null)
        {
            m_background.Colour = s_categoryColours[definition.Category];
        }
        if (m_icon != null)
        {
            m_icon.Sprite = GlimletManager.GetRaceSpriteFor(parameters.Glimlet);
        }
        if (m_name != null)
        {
            m_name.Content = definition.Name;
        }
        RarityDefinition? rarity = RarityDefinition.Get(definition.Rarity);
        (Description.Value, AbilityVideo.Value) = (definition.Description, definition.AbilityVideo);
        (RarityName.Value, RarityIcon.Value, PanelColour.Value) = (rarity?.Name ?? "", rarity?.FrameSprite, rarity?.PanelColor ?? Colour.White);
    }
}
