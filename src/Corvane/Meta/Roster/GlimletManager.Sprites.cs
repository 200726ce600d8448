using Corvane.Data.PowerUps;
using Tarvo.Enums;

namespace Corvane.Meta.Roster;

public sealed partial class GlimletManager
{
    /// <summary>A power-up's picture in menus, or null for none.</summary>
    public static Sprite? GetSpriteFor(Glimlet glimlet) => GlimletDefinition.Get(glimlet)?.Icon;

    /// <summary>Its picture on the button that fires it.</summary>
    public static Sprite? GetRaceSpriteFor(Glimlet glimlet) => GlimletDefinition.Get(glimlet)?.RaceIcon;

    /// <summary>Its picture in messages of the race.</summary>
    public static Sprite? GetHudSpriteFor(Glimlet glimlet) => GlimletDefinition.Get(glimlet)?.HudIcon;
}
