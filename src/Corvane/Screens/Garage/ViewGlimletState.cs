using Corvane.Data;
using Corvane.Meta.Roster;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>The card of a power-up: its picture on the colour of its kind, and its name. It can be picked.</summary>
public sealed class ViewGlimletState : ViewBase
{
    private static readonly Dictionary<GlimletCategory, Colour> s_categoryColours = new()
    {
        [GlimletCategory.Projectile] = Colour.Parse("#FFD8CF"),
        [GlimletCategory.Placeable] = Colour.Parse("#FFE9B0"),
        [GlimletCategory.Boost] = Colour.Parse("#CDF2F4"),
        [GlimletCategory.Shield] = Colour.Parse("#ECD6FF"),
        [GlimletCategory.ScreenEffect] = Colour.Parse("#D6E6FF"),
    };

    private readonly Image m_background = null!;
    private readonly Image m_icon = null!;
    private readonly Text m_name = null!;
    private readonly SceneObject m_selectedMark = null!;

    public Glimlet Glimlet => ((ViewGlimletDefinitionParameters)ViewParameters!).Glimlet;

    public QXButton Button => GetComponent<QXButton>()!;

    /// <summary>Marks the card as one of those that are taken along.</summary>
    public void SetSelected(bool selected) => m_selectedMark.SetActive(selected);

    protected override void OnSetup(ViewParameters? viewParams)
    {
        GlimletDefinition definition = GlimletDefinition.Get(Glimlet)!;
        m_background.Colour = s_categoryColours[definition.Category];
        m_icon.Sprite = GlimletManager.GetRaceSpriteFor(Glimlet);
        m_name.Content = definition.Name;
    }
}
