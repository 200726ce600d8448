using System.Text.RegularExpressions;
using Tarvo.Enums;

namespace Corvane.Race.PowerUps;

public sealed partial class GlimletManager
{
    /// <summary>The picture of a power-up, or null for none.</summary>
    public static Sprite? GetRaceSpriteFor(Glimlet glimlet) =>
        glimlet == PowerupNone ? null : Engine.Resources.Load<Sprite>("power_up" + WordStart().Replace(glimlet.ToString(), word => "_" + word.Value.ToLowerInvariant()));

    [GeneratedRegex("[A-Z]")]
    private static partial Regex WordStart();
}
