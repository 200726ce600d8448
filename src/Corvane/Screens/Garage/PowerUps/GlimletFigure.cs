using Corvane.Data.Cards;
using Corvane.Data.PowerUps;

namespace Corvane.Screens.Garage;

/// <summary>Something that a power-up does better from level to level, in percent: chances as they are, all else beside the lowest level.</summary>
/// <param name="Icon">The name of its sign.</param>
/// <param name="Label">The id of its name.</param>
/// <param name="Value">How much it is now.</param>
/// <param name="Gain">What the next level adds; 0 at the highest one.</param>
public sealed record GlimletFigure(string Icon, string Label, float Value, float Gain)
{
    private const int Most = 4;

    private static readonly (string Icon, string Label, Func<GlimletUpgradeDataDefinition, float> Read)[] s_kinds =
    [
        ("icon_power", "LABEL_GLIMLET_FORCE", data => data.DamageModifier),
        ("icon_target", "LABEL_GLIMLET_REACH", data => data.RadiusModifier),
        ("icon_speed", "LABEL_GLIMLET_SPEED", data => data.VelocityModifier),
        ("icon_clock", "LABEL_GLIMLET_DURATION", data => data.DurationModifier),
        ("icon_power_ups", "LABEL_GLIMLET_DOUBLE", data => data.ChanceDouble),
        ("icon_star", "LABEL_GLIMLET_TRIPLE", data => data.ChanceTriple),
    ];

    /// <summary>What grows with the power-up's levels, as it is at one of them.</summary>
    public static IReadOnlyList<GlimletFigure> Of(GlimletDefinition definition, int level)
    {
        IReadOnlyList<GlimletUpgradeDataDefinition> levels = definition.GlimletUpgradeDataDefinitions;
        if (levels.Count == 0)
        {
            return [];
        }
        GlimletUpgradeDataDefinition now = levels[Math.Clamp(level, 0, levels.Count - 1)], next = levels[Math.Clamp(level + 1, 0, levels.Count - 1)];
        GlimletFigure[] growing = [.. from kind in s_kinds
                                      where kind.Read(levels[0]) != kind.Read(levels[^1])
                                      let share = kind.Read(levels[0]) == 0 ? 100 : 100 / kind.Read(levels[0])
                                      select new GlimletFigure(kind.Icon, kind.Label, kind.Read(now) * share, (kind.Read(next) - kind.Read(now)) * share)];
        return growing.Length <= Most ? growing : [.. growing[..(Most - 2)], .. growing[^2..]];
    }
}
